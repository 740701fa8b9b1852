/*
 * Draws a feed item in one of three ways: a blank page in the surface colour while it loads, the
 * post once there is one, and otherwise an error message. An open post gets its own controller,
 * which is started on mount and published to the stage, where the feed's overlays and gestures
 * find it as the active page.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import type { FeedItem } from '@/services/feeds/FeedItem';
import { illustrations } from '@/ui/assets/illustrations';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { EmptyState } from '@/ui/states/EmptyState';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { SwipeFeedPostPage } from '../post/SwipeFeedPostPage';
import { FeedItemController } from './FeedItemController';
import { FeedStageScope } from './FeedStage';

/** One full page of a feed: its post, or what became of it. */
export function FeedItemPage({ item }: { item: FeedItem }) {
  const { surface } = usePalette();
  const { post, isLoading } = useReactive(() => ({
    post: item.post.value,
    isLoading: item.isLoading.value,
  }));
  if (isLoading) return <View style={[styles.page, { backgroundColor: surface }]} />;
  // The id as key remounts the page when the item comes to hold another post, since the controller
  // below is made once per mount and would go on with the old one.
  if (post) return <OpenPost key={post.peek().id} item={item} post={post} />;
  return (
    <View style={styles.page}>
      <EmptyState
        scrollable={false}
        illustration={illustrations.mascotPuzzled}
        message="Something went wrong..."
      />
    </View>
  );
}

function OpenPost({ item, post }: { item: FeedItem; post: Ref<EmberlitPost> }) {
  const stage = useValueScope(FeedStageScope);
  const [controller] = useState(
    () => new FeedItemController(stage.feed, item, post, stage.isVisible),
  );
  useEffect(() => controller.start(), [controller]);
  // Until this has run, the stage has no active page for a newly shown item; the function that
  // publish returns takes the page off again.
  useEffect(() => stage.publish(controller), [stage, controller]);
  return <SwipeFeedPostPage controller={controller} />;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
