import { StyleSheet, View } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { GameListItem } from '@/content/game/GameListItem';
import { UserListItem } from '@/content/user/UserListItem';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { openGamePage } from '@/pages/games';
import { useCloser } from '@/routes/back';
import type { OpenCommunity } from '@/services/communities/OpenCommunity';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { space } from '@/ui/theme/spacing';
import { CommunityMenuButton } from './CommunityMenuButton';

/** What a community says of itself, its games, and who looks after it. */
export function CommunityAboutScreen({ page }: { page: OpenCommunity }) {
  const name = useReactive(() => page.community.value.name);
  return (
    <CommunityPageFrame
      community={page.community}
      title={`About ${name}`}
      actions={<CommunityMenuButton community={page.community} />}
    >
      <LoadStateBuilder
        asPage={false}
        controller={page.staffErrors}
        builder={() => <About page={page} />}
      />
    </CommunityPageFrame>
  );
}

function About({ page }: { page: OpenCommunity }) {
  const { description, games, staff } = useReactive(() => ({
    description: page.community.value.descriptionContent,
    games: page.games.value,
    staff: page.staff.value,
  }));
  const close = useCloser();
  const openInPlace = (game: Ref<Game>) => {
    close();
    void openGamePage({ game });
  };
  if (!staff) return <LoadingView />;
  return (
    <PagedScrollView bottomSpacing={space.xl}>
      {description !== '' && (
        <View style={styles.description}>
          <ContentViewer content={description} />
        </View>
      )}
      {games.length > 0 && (
        <View style={styles.games}>
          <SectionHeader title="Games" />
          {games.map((game) => (
            <GameListItem
              key={game.peek().id}
              game={game}
              showDeveloper
              onPress={() => openInPlace(game)}
            />
          ))}
        </View>
      )}
      <SectionHeader title="Moderators" style={styles.heading} />
      {staff.map((user) => (
        <UserListItem key={user.peek().id} user={user} />
      ))}
    </PagedScrollView>
  );
}

const styles = StyleSheet.create({
  description: { paddingHorizontal: space.md, paddingBottom: space.md },
  games: { paddingHorizontal: space.md },
  heading: { padding: space.md },
});
