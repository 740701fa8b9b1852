/*
 * Plays a hint once, over one second, in a layer that takes no touches. Opacity and offset run
 * side by side: in the first third it appears and moves 15 to the left, in the other two it fades
 * while moving to 30 on the right. With reduced motion only the opacity changes.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, Easing } from 'react-native';
import { nativeDriver, useReducedMotion } from './motion';

interface NudgeFadeInProps {
  onStart?: () => void;
  children: ReactNode;
}

const away = Easing.bezier(0.35, 0.91, 0.33, 0.97);
const across = Easing.bezier(0.55, 0.085, 0.68, 0.53);

/** A hint that shows up, draws back a little and leaves to the right. */
export function NudgeFadeIn({ onStart, children }: NudgeFadeInProps) {
  const offset = useRef(new Animated.Value(0)).current;
  const opacity = useRef(new Animated.Value(0)).current;
  // Held in a ref so that a new function from the parent does not play the hint again.
  const start = useRef(onStart);
  const isStill = useReducedMotion();

  useEffect(() => {
    const step = (value: Animated.Value, toValue: number, parts: number, easing = Easing.linear) =>
      Animated.timing(value, {
        toValue,
        duration: (1000 / 3) * parts,
        easing,
        useNativeDriver: nativeDriver,
      });
    const run = Animated.parallel([
      Animated.sequence([step(opacity, 1, 1), step(opacity, 0, 2, across)]),
      ...(isStill
        ? []
        : [Animated.sequence([step(offset, -15, 1, away), step(offset, 30, 2, across)])]),
    ]);
    // If it unmounts before this frame, neither the animation nor `onStart` runs.
    const frame = requestAnimationFrame(() => {
      run.start();
      start.current?.();
    });
    return () => {
      cancelAnimationFrame(frame);
      run.stop();
    };
  }, [offset, opacity, isStill]);

  return (
    <Animated.View style={{ opacity, transform: [{ translateX: offset }], pointerEvents: 'none' }}>
      {children}
    </Animated.View>
  );
}
