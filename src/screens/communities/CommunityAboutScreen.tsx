/*
 * Shows what a community is about: its description, its games and its moderators. It takes either
 * an OpenCommunity that the caller already has, or just an id, for which the community is fetched
 * and wrapped in a new one. Both ways lead to CommunityAbout, which draws the frame and leaves
 * loading errors of the staff to LoadStateBuilder. The content itself waits until the staff is
 * there.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { GameListItem } from '@/content/game/GameListItem';
import { UserListItem } from '@/content/user/UserListItem';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { Ref } from '@/core/ref';
import { Community, type Game } from '@/models';
import type { CommunityAboutArgs } from '@/pages/communities';
import { openGamePage } from '@/pages/games';
import { useCloser } from '@/routes/back';
import { findCommunity } from '@/services/communities/communityFields';
import { OpenCommunity } from '@/services/communities/OpenCommunity';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { space } from '@/ui/theme/spacing';
import { CommunityMenuButton } from './CommunityMenuButton';

/**
 * With a `page` nothing is fetched here, not even the staff. Whoever passes one has to see to it
 * that `loadStaff` is called, or the loading view stays.
 */
export const CommunityAboutScreen = ({ page, id }: CommunityAboutArgs) =>
  page ? (
    <CommunityAbout page={page} />
  ) : (
    <ModelPageLoader
      type={Community}
      fetch={async () => (await findCommunity({ id })).community}
      builder={(community) => <ReadAbout community={community} />}
    />
  );

function ReadAbout({ community }: { community: Ref<Community> }) {
  // Made once per mount and then kept, since a new OpenCommunity on each render would lose the
  // loaded staff and run the effect below again.
  const [page] = useState(() => new OpenCommunity(community));
  useEffect(() => void page.loadStaff(), [page]);
  return <CommunityAbout page={page} />;
}

/** The description of a community, its games, and the people who look after it. */
function CommunityAbout({ page }: { page: OpenCommunity }) {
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
  // Read together through `value`, so the page redraws when any of the three changes, above all
  // when the staff arrives.
  const { description, games, staff } = useReactive(() => ({
    description: page.community.value.descriptionContent,
    games: page.games.value,
    staff: page.staff.value,
  }));
  const close = useCloser();
  // Closes this page before the game opens, so the game takes its place instead of lying on top of
  // it.
  const openInPlace = (game: Ref<Game>) => {
    close();
    void openGamePage({ game });
  };
  // Only a missing list means loading. An empty one is truthy and goes on, showing the
  // 'Moderators' heading with no rows, while an empty description or list of games leaves out its
  // whole section. The return has to stay below the hooks, which React needs to run in the same
  // order on every render.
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

/**
 * `games` pads its heading and rows together. The moderators sit directly in the scroll view, so
 * their heading brings its own padding.
 */
const styles = StyleSheet.create({
  description: { paddingHorizontal: space.md, paddingBottom: space.md },
  games: { paddingHorizontal: space.md },
  heading: { padding: space.md },
});
