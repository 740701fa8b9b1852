import { StyleSheet, View } from 'react-native';
import { GameFollowButton } from '@/content/game/GameFollowButton';
import { GameMediaStrip } from '@/content/game/GameMediaStrip';
import { KnownFollowers } from '@/content/user/KnownFollowers';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { openGameFollowersPage } from '@/pages/games';
import type { GameOverview } from '@/services/games/GameOverview';
import { AppButton } from '@/ui/button/AppButton';
import { EvenCells } from '@/ui/layout/EvenCells';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { useWhenBackOnline } from '@/ui/states/useWhenBackOnline';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { CountStat } from '@/ui/text/CountStat';
import { space } from '@/ui/theme/spacing';
import { showGameAbout } from './GameAboutView';
import { GameDeveloperBadge } from './GameDeveloperBadge';

/** In letters: from here on a title takes half of the screen unless it is written smaller. */
const LONG_TITLE = 60;

interface GameHeaderProps {
  overview: GameOverview;
  openPosts: () => void;
}

/**
 * The header of a game's page. It shows at once all that is known, and the rest when the site has
 * answered.
 */
export function GameHeader({ overview, openPosts }: GameHeaderProps) {
  const { game, extrasErrors } = overview;
  const title = useReactive(() => game.value.title);
  const extras = useRefValue(overview.extras);
  useWhenBackOnline(() => extrasErrors.issue.peek() && extrasErrors.retryNow());
  return (
    <>
      <GameDeveloperBadge game={game} />
      <View style={styles.column}>
        <AppText
          variant={title.length > LONG_TITLE ? 'titleLarge' : 'headlineMedium'}
          align="center"
          role="heading"
          numberOfLines={5}
        >
          {title}
        </AppText>
        <GameCounterRow overview={overview} openPosts={openPosts} />
        <GameActionRow overview={overview} />
        <KnownFollowers
          users={extras?.knownFollowers ?? null}
          count={extras?.knownFollowerCount ?? 0}
        />
        <GameFollowNudge game={game} />
      </View>
      <Media overview={overview} />
    </>
  );
}

function GameCounterRow({ overview: { game, extras }, openPosts }: GameHeaderProps) {
  const followerCount = useReactive(() => game.value.followerCount);
  const postCount = useReactive(() => extras.value?.postCount ?? null);
  return (
    <View style={styles.counts}>
      <CountStat
        label="Followers"
        count={followerCount}
        onPress={() => void openGameFollowersPage(game)}
      />
      <CountStat label="Posts" count={postCount} onPress={openPosts} />
    </View>
  );
}

const GameActionRow = ({ overview }: { overview: GameOverview }) => (
  <EvenCells>
    <GameFollowButton game={overview.game} block />
    <AppButton label="About" variant="outline" block onPress={() => void showGameAbout(overview)} />
  </EvenCells>
);

/** Its place is kept from the start, as far as the game is known to have media. */
function Media({ overview }: { overview: GameOverview }) {
  const media = useRefValue(overview.media);
  const expected = useReactive(() =>
    overview.errors.issue.value ? 0 : overview.game.value.mediaCount,
  );
  if ((media?.length ?? expected) === 0) return null;
  return (
    <View style={styles.media}>
      <GameMediaStrip media={media ?? []} />
    </View>
  );
}

function GameFollowNudge({ game }: { game: Ref<Game> }) {
  const isFollowing = useReactive(() => game.value.isFollowing);
  if (isFollowing) return null;
  return (
    <NoticeCard color="highlight">
      <AppText>
        <TextSpan weight={700}>Don't miss out! </TextSpan>
        Follow this game to get notified when they post new updates.
      </AppText>
    </NoticeCard>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.md, padding: space.md },
  media: { paddingBottom: space.md },
  counts: { flexDirection: 'row', justifyContent: 'center', gap: space.sm },
});
