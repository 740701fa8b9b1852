import { ScrollView, StyleSheet, View } from 'react-native';
import { openComments } from '@/content/comment/commentHooks';
import { GameCommunityCard } from '@/content/community/GameCommunityCard';
import { parseContent } from '@/content/document/ContentDocument';
import { GameThemed } from '@/content/game/GameThemed';
import { SocialLinksRow } from '@/content/links/SocialLinksRow';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { hasPermissions } from '@/models/permissions';
import { presentRef } from '@/models/store/asRefOf';
import type { GameExtras, GameOverview } from '@/services/games/GameOverview';
import { AppButton } from '@/ui/button/AppButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { useMayScroll } from '@/ui/dialogs/sheetScroll';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { FirstLoad } from '@/ui/lists/PagedScrollView';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { AppText } from '@/ui/text/AppText';
import { CountStat } from '@/ui/text/CountStat';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { AgeRatingPanel } from './AgeRatingPanel';
import { GameMenuButton } from './GameMenuButton';
import { gameInfo } from './gameInfo';

/** Tells the rest of what there is to know about a game. */
export const showGameAbout = (overview: GameOverview): Promise<unknown> =>
  showAppSheet('game/about', (close) => <GameAboutView {...{ overview, close }} />, {
    around: (sheet) => <GameThemed game={overview.game}>{sheet}</GameThemed>,
  });

interface GameAboutProps {
  overview: GameOverview;
  close: () => unknown;
}

function GameAboutView({ overview, close }: GameAboutProps) {
  const { game, errors, extrasErrors } = overview;
  const mayScroll = useMayScroll();
  const title = useReactive(() => game.value.title);
  const extras = useRefValue(overview.extras);
  const issue = useRefValue(errors.issue);
  const extrasIssue = useRefValue(extrasErrors.issue);
  return (
    <>
      <SheetTitleBar title={`About ${title}`} actions={<GameMenuButton game={game} />} />
      <ScrollView scrollEnabled={mayScroll} contentContainerStyle={styles.column}>
        {extras ? (
          <Details {...{ game, extras, close }} />
        ) : issue ? (
          <ApiErrorView controller={errors} issue={issue} shrink />
        ) : extrasIssue ? (
          <ApiErrorView controller={extrasErrors} issue={extrasIssue} shrink />
        ) : (
          <FirstLoad />
        )}
      </ScrollView>
    </>
  );
}

interface DetailsProps extends Pick<GameAboutProps, 'close'> {
  game: Ref<Game>;
  extras: GameExtras;
}

function Details({ game, extras, close }: DetailsProps) {
  const { faint } = usePalette();
  const { hasComments, community, description, isOurs } = useReactive(() => ({
    hasComments: game.value.commentsEnabled,
    community: presentRef(game.value.community),
    description: game.value.descriptionContent,
    isOurs: hasPermissions(game.value),
  }));
  return (
    <>
      {hasComments && (
        <AppButton
          label="Comments"
          variant="outline"
          block
          onPress={() => {
            close();
            openComments(game);
          }}
        />
      )}
      {community && <GameCommunityCard community={community} />}
      {parseContent(description)?.hasContent && <ContentViewer content={description} />}
      <AgeRatingPanel game={game} />
      <View style={[styles.line, { backgroundColor: faint }]} />
      <GameInfo game={game} />
      <View style={styles.links}>
        <SocialLinksRow owner={game} accounts={extras.linkedAccounts} />
      </View>
      {isOurs && <GameStats game={game} views={extras.viewCount} />}
    </>
  );
}

function GameInfo({ game }: { game: Ref<Game> }) {
  const rows = useReactive(() => gameInfo(game.value));
  return (
    <View style={styles.info}>
      {rows.map(([label, value]) => (
        <View key={label} style={styles.row}>
          <AppText color="fgMuted">{label}</AppText>
          <AppText weight={700} align="right" numberOfLines={2} style={styles.value}>
            {value}
          </AppText>
        </View>
      ))}
    </View>
  );
}

/** Numbers that only the makers of a game see. */
function GameStats({ game, views }: { game: Ref<Game>; views: number }) {
  const { likeCount, ratingsEnabled } = useReactive(() => game.value);
  return (
    <View>
      <SectionHeader title="Game Stats" />
      <AppText variant="bodySmall" color="fgMuted">
        This is only shown to the Game owner and collaborators.
      </AppText>
      <View style={styles.stats}>
        <CountStat label="Views" count={views} />
        {ratingsEnabled && <CountStat label="Likes" count={likeCount} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexGrow: 1, gap: space.lg, paddingHorizontal: space.md, paddingVertical: space.lg },
  line: { height: 1 },
  info: { gap: space.sm },
  row: { flexDirection: 'row', gap: space.sm },
  value: { flex: 1 },
  /** They keep a page's distance to the edges by themselves. */
  links: { marginHorizontal: -space.md },
  stats: { flexDirection: 'row', justifyContent: 'space-around' },
});
