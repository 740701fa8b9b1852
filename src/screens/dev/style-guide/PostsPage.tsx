/*
 * Draws the sample posts twice as grids of media tiles, first without and then with their authors.
 * One list of posts and one feed controller are made per mount and shared by both grids, so the
 * two sections differ just in layout and in showsUser.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PostMediaSection } from '@/content/post/card/PostMediaSection';
import { FeedContext } from '@/services/feeds/FeedContext';
import { FeedController } from '@/services/feeds/FeedController';
import { GridLayout } from '@/ui/lists/GridLayout';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { GuideSection } from './GuideSection';
import { samplePosts } from './postSamples';

/** Tiles of every kind of post, beside each other. */
export function PostsPage() {
  // The initializer runs once per mount; calling make() while rendering would give the tiles new
  // posts each time.
  const [posts] = useState(() =>
    Object.entries(samplePosts).map(([kind, make]) => [kind, make()] as const),
  );
  // Needs the posts above, since one of them is pinned in this feed.
  const [feed] = useState(() => {
    const feed = new FeedController(FeedContext.search(''), {
      firstPage: () => '/web/posts/for-you',
    });
    // Null when no sample has the kind "pinned".
    feed.pinnedPost.set(posts.find(([kind]) => kind === 'pinned')?.[1] ?? null);
    return feed;
  });
  // Detaches the controller when the screen goes away.
  useEffect(() => () => feed.detach(), [feed]);
  // A plain function and not a component, so both calls read posts and feed directly from the
  // closure.
  const tiles = (showsUser: boolean, columns: number, leadTextSize: number) => (
    <GridLayout
      items={posts}
      keyOf={([kind]) => kind}
      columns={columns}
      rowSpacing={space.md}
      columnSpacing={space.md}
      renderItem={([kind, post]) => (
        <View style={styles.tile}>
          <AppText variant="labelSmall" color="fgMuted" numberOfLines={1}>
            {kind}
          </AppText>
          <PostMediaSection {...{ post, feed, showsUser, leadTextSize }} onPress={() => {}} />
        </View>
      )}
    />
  );
  return (
    <>
      <GuideSection title="Tiles">{tiles(false, 3, 12)}</GuideSection>
      <GuideSection title="With their authors">{tiles(true, 2, 15)}</GuideSection>
    </>
  );
}

const styles = StyleSheet.create({ tile: { gap: space.xs } });
