/*
 * Springs a pressable to a size through one lasting animated value. The hook returns the
 * transform, which needs the animated pressable from here.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Pressable } from 'react-native';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';

/** A `Pressable` that takes the style from `usePressScale`. */
export const ScaledPressable = Animated.createAnimatedComponent(Pressable);

/** Springs to another size whenever `factor` changes. */
export function usePressScale(factor = 1) {
  const [scale] = useState(() => new Animated.Value(1));
  const isStill = useReducedMotion();
  // True while the target is 1, so that mounting at rest starts no spring, while going back from
  // 1.2 to 1 does.
  const rests = useRef(true);
  useEffect(() => {
    if (isStill || (rests.current && factor === 1)) return;
    rests.current = factor === 1;
    const spring = Animated.spring(scale, {
      toValue: factor,
      speed: 40,
      bounciness: 8,
      useNativeDriver: nativeDriver,
    });
    spring.start();
    return () => spring.stop();
  }, [scale, factor, isStill]);
  return { transform: [{ scale }] };
}
