/*
 * Draws the author's chosen background behind a post and lets it lag a little while the page is
 * swiped. The choice and its dimming come from the post, the movement from the pager's offset.
 */
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { BackgroundView } from '@/content/background/BackgroundView';
import { usePageOffset } from '@/ui/pager/PagerPage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { usePostPage } from './postPageScope';

/** How far it stays behind the page while that is swiped away. */
const PARALLAX = 32;

/** The picture that the author chose to stand behind their post. */
export function PostBackground() {
  const page = usePostPage();
  // Posts with pictures or a video get the stronger dimming, 0.2 instead of 0.05.
  const { background, dimming } = useReactive(() => {
    const { background, hasMedia, hasVideo } = page.post.value;
    return { background, dimming: hasMedia || hasVideo ? 0.2 : 0.05 };
  });
  // Both are needed: the post must be the active one and its page visible, or the tilt rests.
  const isLookedAt = useComputed(() => page.isActiveItem && page.isVisible.value);
  const offset = usePageOffset();
  const moved = useAnimatedStyle(() => ({
    transform: [{ translateY: offset.value * PARALLAX }],
  }));
  return (
    <Animated.View style={[styles.layer, moved]}>
      <BackgroundView
        background={background}
        tilt={isLookedAt ? 'follows' : 'rests'}
        dimming={dimming}
        style={StyleSheet.absoluteFill}
      />
    </Animated.View>
  );
}

/**
 * The layer is 32 taller at the top and at the bottom. With an offset of 1 it moves down by 32,
 * and its upper edge then just meets that of the page.
 */
const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: -PARALLAX,
    bottom: -PARALLAX,
    pointerEvents: 'none',
  },
});
