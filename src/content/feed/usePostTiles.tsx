import { useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FeedController } from '@/services/feeds/FeedController';
import type { FeedItem } from '@/services/feeds/FeedItem';
import { illustrations } from '@/ui/assets/illustrations';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridCell } from '@/ui/lists/GridCell';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { space } from '@/ui/theme/spacing';
import { PostMediaSection } from '../post/card/PostMediaSection';

interface PostTilesOptions {
  /** None while it is still to be made. */
  feed: FeedController | null;
  /** Opens the page that shows the feed; it comes up with the tapped post in view. */
  openFeed: () => void;
  /** The text shown when there are no posts. */
  emptyText?: string;
  /** 3 unless told otherwise, and one more on wide screens. */
  columns?: number;
  showsUser?: boolean;
  leadTextSize?: number;
}

/** A feed as a grid of tiles, for a list that goes through its pages: `listTab`, `PagedListView`. */
export function usePostTiles({ feed, openFeed, emptyText, ...look }: PostTilesOptions) {
  const { columns: narrow = 3 } = look;
  const columns = useIsWideLayout() ? narrow + 1 : narrow;
  const open = useRef(openFeed);
  open.current = openFeed;
  const { showsUser, leadTextSize } = look;
  return useMemo(
    () =>
      postTiles({
        ...{ feed, columns, emptyText, showsUser, leadTextSize },
        openFeed: () => open.current(),
      }),
    [feed, columns, showsUser, leadTextSize, emptyText],
  );
}

/** The same where a page has more feeds than it can have hooks. Keep what it returns. */
export const postTiles = ({
  feed,
  columns,
  openFeed,
  emptyText,
  ...look
}: PostTilesOptions & { columns: number }) => ({
  list: feed?.list ?? null,
  columns,
  keyOf: (item: FeedItem) => item.key,
  renderRow: (item: FeedItem, index: number) => (
    <GridCell index={index} columns={columns}>
      <Tile
        {...{ feed, item, ...look }}
        onPress={() => {
          feed?.jumpToItem(item);
          openFeed();
        }}
      />
    </GridCell>
  ),
  empty: (
    <View style={styles.foot}>
      <EmptyState illustration={illustrations.noComments} message={emptyText} scrollable={false} />
    </View>
  ),
  end: (
    <View style={[styles.foot, styles.clear]}>
      <EmptyState
        illustration={illustrations.endOfFeed}
        message="You've found a clearing at the end of this feed."
        maxHeight={120}
        scrollable={false}
      />
    </View>
  ),
});

interface TileProps extends Pick<PostTilesOptions, 'feed' | 'showsUser' | 'leadTextSize'> {
  item: FeedItem;
  onPress: () => void;
}

function Tile({ item, ...props }: TileProps) {
  const post = useRefValue(item.post);
  return post && <PostMediaSection post={post} {...props} />;
}

const styles = StyleSheet.create({
  foot: { paddingVertical: space.lg },
  // Of the button for a new post, which floats over some feeds.
  clear: { paddingBottom: 56 + 2 * space.lg },
});
