/*
 * Carries the texts and buttons over a post and moves them out of the way as the page's `fade`
 * value drops. A listener copies that value into two shared values, from which the animated style
 * is computed, so fading doesn't render the contents again.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { DrawnLater } from '@/ui/pager/DrawnLater';
import { useFeedRoom } from '../feed/feedRoom';
import { PostActionColumn } from './PostActionColumn';
import { PostInformation } from './PostInformation';
import { usePostPage } from './postPageScope';

const easing = Easing.bezier(0.645, 0.045, 0.355, 1);

/** All controls and texts over a post. They fade while the post itself is being enlarged. */
export function PostOverlay({ showsText }: { showsText: boolean }) {
  const { fade } = usePostPage();
  const { height } = useFeedRoom();
  // Two values, because on the way back the place is reached in 250 ms while the opacity takes
  // 500.
  const seen = useSharedValue(fade.peek());
  const place = useSharedValue(fade.peek());
  useEffect(
    () =>
      fade.addListener(() => {
        // Below 1 the value is followed directly, as it already moves step by step. Only the
        // return to 1 is animated.
        const to = fade.peek();
        seen.value = to < 1 ? to : withTiming(1, { duration: 500, easing });
        place.value = to < 1 ? to : withTiming(1, { duration: 250, easing });
      }),
    [fade, seen, place],
  );
  // At a place of 0.5 in a height of 800 the layer is 40 lower and scaled to 1.05.
  const moved = useAnimatedStyle(() => {
    const away = 1 - place.value;
    return {
      opacity: seen.value,
      transform: [{ translateY: (away * height) / 10 }, { scale: 1 + 0.1 * away }],
    };
  });
  return (
    <Animated.View
      // An animated view loses this from its style in browsers.
      pointerEvents="box-none"
      style={[styles.layer, moved]}
    >
      <PostInformation showsText={showsText} />
      <DrawnLater>
        <PostActionColumn />
      </DrawnLater>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    transformOrigin: 'bottom',
  },
});
