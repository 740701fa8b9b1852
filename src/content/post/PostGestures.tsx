/*
 * Recognizes taps on a post through the gesture handler and lays the heart bursts over the
 * content. One detector covers the children, and the three gestures compete for each touch. The
 * callbacks run on the JS thread, because they call ordinary functions.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  GestureDetector,
  useExclusiveGestures,
  useLongPressGesture,
  useTapGesture,
} from 'react-native-gesture-handler';
import { showErrorGrowl } from '@/core/errors';
import { toggleLikeInFeed } from '@/services/posts/likes';
import { useHeartBursts } from './HeartBursts';
import { usePostPage } from './postPageScope';
import { showPostActionsSheet } from './showPostActionsSheet';

interface PostGesturesProps {
  /** Is told where across the page it was tapped, from 0 to 1. */
  onTap?: (across: number) => void;
  /**
   * Divides the tap's position: 90 in a width of 360 is told as 0.25.
   */
  width: number;
  children: ReactNode;
}

/** A tap is the content's own; two of them like the post, and a long one tells what else there is. */
export function PostGestures({ onTap, width, children }: PostGesturesProps) {
  const { post, feed } = usePostPage();
  const { burst, hearts } = useHeartBursts();

  const like = (x: number, y: number) => {
    if (!post.peek().allowsComments) return;
    burst(x, y);
    // A double tap never takes a like back. On a liked post the hearts burst again, but no request
    // is sent.
    if (post.peek().userLike.peek()) return;
    toggleLikeInFeed(post, feed.context).catch((error) => showErrorGrowl(error));
  };
  const twice = useTapGesture({
    runOnJS: true,
    numberOfTaps: 2,
    maxDelay: 250,
    onActivate: ({ x, y }) => like(x, y),
  });
  const once = useTapGesture({
    runOnJS: true,
    enabled: onTap !== undefined,
    onActivate: ({ x }) => onTap?.(x / width),
  });
  const long = useLongPressGesture({
    runOnJS: true,
    onActivate: () => void showPostActionsSheet(post, feed),
  });
  // The order is the priority. A single tap has to wait until the double one has failed; with
  // `once` before `twice` the first tap would already win.
  const gesture = useExclusiveGestures(long, twice, once);
  return (
    <GestureDetector gesture={gesture}>
      <View style={styles.fill} collapsable={false}>
        {children}
        {hearts}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
