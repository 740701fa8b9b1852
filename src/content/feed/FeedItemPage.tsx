import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FeedItem } from '@/services/feeds/FeedItem';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { AppText } from '@/ui/text/AppText';
import { FeedItemController } from './FeedItemController';
import { FeedStageScope } from './FeedStage';

/**
 * One full page of a feed. `FeedStageScope` gives it the feed and tells whether that can be seen,
 * `usePageOffset` how far the page has been moved out of view, `useFeedRoom` what lies over it.
 */
export function FeedItemPage({ item }: { item: FeedItem }) {
  const stage = useValueScope(FeedStageScope);
  const [controller] = useState(() => new FeedItemController(stage.feed, item));
  useEffect(() => stage.publish(controller), [stage, controller]);
  const text = useReactive(() => item.post.value?.value.leadStr);
  return (
    <View style={styles.page}>
      <AppText align="center">{text}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, justifyContent: 'center', padding: 24 } });
