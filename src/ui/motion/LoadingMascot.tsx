/*
 * Shows the mascot as a progress bar named "Loading" and fades it in over 200 ms, starting from a
 * timer. Reduced motion or `animated={false}` picks the stationary picture, but the fade runs all
 * the same.
 */
import { useEffect, useRef } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { loadingMascot } from '@/ui/assets/illustrations';
import { BundledImage } from '@/ui/image/BundledImage';
import { spokenAs } from '@/ui/text/spokenAs';
import { nativeDriver, useReducedMotion } from './motion';

interface LoadingMascotProps {
  animated?: boolean;
}

/** The app is busy. Fades in after a moment, so that what is quick never shows it. */
export function LoadingMascot({ animated = true }: LoadingMascotProps) {
  const opacity = useRef(new Animated.Value(0)).current;
  const still = useReducedMotion() || !animated;
  // Each picture brings its own width, while the height of the box is fixed.
  const { source, width } = still ? loadingMascot.stationary : loadingMascot.animated;

  useEffect(() => {
    let fade: Animated.CompositeAnimation | undefined;
    const shown = setTimeout(() => {
      fade = Animated.timing(opacity, { toValue: 1, duration: 200, useNativeDriver: nativeDriver });
      fade.start();
    });
    return () => {
      // Unmounting can come before the timer has fired, when `fade` is still undefined, or during
      // the fade, so both are ended.
      clearTimeout(shown);
      fade?.stop();
    };
  }, [opacity]);

  return (
    <Animated.View {...spokenAs('progressbar', 'Loading')} style={[styles.box, { width, opacity }]}>
      <BundledImage source={source} style={styles.picture} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  box: { height: 28, maxWidth: '100%' },
  picture: { flex: 1 },
});
