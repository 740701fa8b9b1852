/*
 * Tries FoldingPage with three tabs of different weight: a grid of posts, a plain list of fifty
 * rows and an empty list. The feed and both lists are created once per mounted screen and kept in
 * state, so switching tabs or rendering again doesn't start them over. The posts tab gets its list
 * and its drawing from usePostTiles, while the other two share the plain rows.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePostTiles } from '@/content/feed/usePostTiles';
import { AvatarOnEdge } from '@/content/user/AvatarHeaderBanner';
import { UserHeaderPicture } from '@/content/user/UserHeaderPicture';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { openProfilePostsPage } from '@/pages/profiles';
import { FeedContext } from '@/services/feeds/FeedContext';
import { FeedController } from '@/services/feeds/FeedController';
import { FeedItem } from '@/services/feeds/FeedItem';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { FoldingPage } from '@/ui/folding/FoldingPage';
import { listTab } from '@/ui/folding/FoldingTab';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { samplePosts } from './postSamples';
import { sampleItem, sampleUser } from './samples';

const user = sampleUser('Pixel Pia');
// Set on the shared sample user as the module loads, before the header picture is drawn from it.
user.value.headerMediaItem = sampleItem(200);

/** With those of the site it makes a grid of three hundred. */
const OPENING = 66;

/**
 * Fills the feed with the sample posts in turn, leaving out the processing kind. With five kinds,
 * item 7 would come from the third, since 7 % 5 is 2. The factory is called anew for each item, so
 * repeats are made separately. Were there no kinds, the lookup would find nothing and the item
 * would hold null.
 */
function openFeed(): FeedController {
  const { processing: _, ...kinds } = samplePosts;
  const samples = Object.values(kinds);
  const opening = Array.from(
    { length: OPENING },
    (_, i) => new FeedItem(samples[i % samples.length]?.() ?? null),
  );
  const source = { firstPage: () => '/web/posts/for-you' };
  return new FeedController(FeedContext.search(''), source, { opening });
}

/**
 * A single page with the numbers 0 to 49; hasMore is false, so the list ends there.
 */
const likedNumbers = () =>
  new PagedList(
    pageNumbers(async () => ({ items: Array.from({ length: 50 }, (_, i) => i), hasMore: false })),
  );
const nothing = () => new PagedList<number>(() => async () => ({ items: [], hasMore: false }));

/**
 * The numbers are their own keys, which holds as long as a list has no number twice.
 */
const rows = {
  keyOf: (number: number) => number,
  renderRow: (number: number) => (
    <View style={styles.row}>
      <AppText>{`Liked ${number}`}</AppText>
    </View>
  ),
};

/** A page whose header folds away, over a long grid of posts, a list and nothing at all. */
export function FoldingScreen() {
  // The function itself is passed, not its result, so React calls it for the first render only.
  // Writing openFeed() would build a new feed on each render and throw it away.
  const [feed] = useState(openFeed);
  // The effect does nothing on mount; it only returns the cleanup that detaches the feed when the
  // screen goes away.
  useEffect(() => () => feed.detach(), [feed]);
  const [liked] = useState(likedNumbers);
  const [drafts] = useState(nothing);
  // Has to be the key of one of the tabs below.
  const [selected, select] = useState('posts');
  const tiles = usePostTiles({
    feed,
    // Not the function above: this opens the posts page and hands it the same feed, so that page
    // works on the items already loaded here.
    openFeed: () => void openProfilePostsPage({ user, title: 'Posts', feed }),
    emptyText: "This user hasn't posted anything yet.",
  });
  return (
    <FoldingPage
      title="Pixel Pia"
      actions={<MoreOptionsButton onPress={() => {}} />}
      picture={<UserHeaderPicture user={user} />}
      header={<Header />}
      selected={selected}
      onSelect={select}
      tabs={[
        listTab({ key: 'posts', label: 'Posts', ...tiles }),
        listTab({ key: 'liked', label: 'Liked Posts', list: liked, ...rows }),
        listTab({
          key: 'drafts',
          label: 'Draft Posts',
          list: drafts,
          empty: <NoCommentsEmptyState message="You have no draft posts." />,
          ...rows,
        }),
      ]}
    />
  );
}

const Header = () => (
  <View style={styles.header}>
    <AvatarOnEdge user={user} avatarSize={96} />
    <AppText variant="titleLarge" align="center">
      Pixel Pia
    </AppText>
    <AppText color="fgMuted" align="center">
      @pixelpia
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  header: { gap: space.xs, paddingBottom: space.lg },
  row: { padding: space.lg },
});
