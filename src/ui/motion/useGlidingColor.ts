import { useLayoutEffect, useRef, useState } from 'react';
import { Animated } from 'react-native';
import type { Color } from '@/core/color';

/** For an animated view: the color, which takes its time to become another. */
export function useGlidingColor(color: Color, duration = 200) {
  const progress = useRef(new Animated.Value(1)).current;
  const [glide, setGlide] = useState({ from: color, to: color });
  if (glide.to !== color) setGlide({ from: glide.to, to: color });

  useLayoutEffect(() => {
    if (glide.from === glide.to) return;
    progress.setValue(0);
    const run = Animated.timing(progress, { toValue: 1, duration, useNativeDriver: false });
    run.start();
    return () => run.stop();
  }, [glide, progress, duration]);

  if (glide.from === glide.to) return color;
  return progress.interpolate({ inputRange: [0, 1], outputRange: [glide.from, glide.to] });
}
