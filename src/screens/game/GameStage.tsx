import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { usePostTiles } from '@/content/feed/usePostTiles';
import { openGamePostsPage } from '@/pages/games';
import { FeedController } from '@/services/feeds/FeedController';
import type { GameOverview } from '@/services/games/GameOverview';
import { FoldingPage } from '@/ui/folding/FoldingPage';
import { listTab } from '@/ui/folding/FoldingTab';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { space } from '@/ui/theme/spacing';
import { GameHeader } from './GameHeader';
import { GameHeaderPicture } from './GameHeaderPicture';
import { GameMenuButton } from './GameMenuButton';

/** A game in its own colors: what it looks like, who makes it, and below what is new. */
export function GameStage({ overview }: { overview: GameOverview }) {
  const { game } = overview;
  const [feed] = useState(() => FeedController.forGame(game.peek().id));
  useEffect(() => () => feed.detach(), [feed]);
  const title = useReactive(() => game.value.title);
  const openPosts = () => void openGamePostsPage({ game, feed });
  const tiles = usePostTiles({
    feed,
    openFeed: openPosts,
    emptyText: "This game hasn't posted anything yet.",
  });
  const issue = useRefValue(overview.errors.issue);
  return (
    <FoldingPage
      title={title}
      actions={<GameMenuButton game={game} />}
      picture={<GameHeaderPicture game={game} />}
      header={<GameHeader overview={overview} openPosts={openPosts} />}
      tabs={[
        issue
          ? {
              key: 'failed',
              label: title,
              above: <ApiErrorView controller={overview.errors} issue={issue} />,
            }
          : listTab({ key: 'posts', label: 'Posts', above: <PostsHeading />, ...tiles }),
      ]}
      onRefresh={overview.load}
    />
  );
}

const PostsHeading = () => <SectionHeader title="Posts" style={styles.heading} />;

const styles = StyleSheet.create({ heading: { padding: space.md, paddingBottom: 0 } });
