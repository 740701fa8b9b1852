import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { BackgroundView } from '@/content/background/BackgroundView';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { usePageOffset } from '@/ui/pager/PagerPage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

/** How far it stays behind the page while that is swiped away. */
const PARALLAX = 32;

/** The picture that the author chose to stand behind their post. */
export function PostBackground({ post }: { post: Ref<EmberlitPost> }) {
  const { background, dimming } = useReactive(() => {
    const { background, hasMedia, hasVideo } = post.value;
    return { background, dimming: hasMedia || hasVideo ? 0.2 : 0.05 };
  });
  const offset = usePageOffset();
  const moved = useAnimatedStyle(() => ({
    transform: [{ translateY: offset.value * PARALLAX }],
  }));
  return (
    <Animated.View style={[styles.layer, moved]}>
      <BackgroundView background={background} dimming={dimming} style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}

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
