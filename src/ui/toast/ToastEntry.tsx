/*
 * Flies one toast by running a single animated value from 0 to 1 over the toast's duration;
 * opacity, place, size and turn are all interpolated from it, through frames that `flightAt` gives
 * for each of `moments`. The stack takes the toast away after the same duration.
 */
import { useEffect, useMemo, useRef } from 'react';
import { Animated, Easing } from 'react-native';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { flightAt, moments, type ToastFrame } from './flight';
import type { Toast } from './ToastStack';
import { toastBox } from './toastBox';

export function ToastEntry({ toast }: { toast: Toast }) {
  const progress = useRef(new Animated.Value(0)).current;
  const isStill = useReducedMotion();
  const style = useMemo(() => {
    const frames = moments.map((moment) => flightAt(moment, toast.launch));
    const follow = <Value extends string | number>(read: (frame: ToastFrame) => Value) =>
      progress.interpolate({ inputRange: moments, outputRange: frames.map(read) as number[] });
    const opacity = follow((frame) => frame.opacity);
    // With reduced motion the toast stays in its place and only fades.
    if (isStill) return { opacity };
    return {
      opacity,
      transform: [
        { translateX: follow((frame) => frame.x) },
        { translateY: follow((frame) => frame.y) },
        { scale: follow((frame) => frame.scale) },
        { rotate: follow((frame) => `${frame.rotation}rad`) },
      ],
    };
  }, [progress, toast, isStill]);

  useEffect(() => {
    const { duration } = toast;
    // Linear, because the frames already hold the pull of gravity; another easing would distort
    // the arc's timing.
    const motion = { toValue: 1, duration, easing: Easing.linear, useNativeDriver: nativeDriver };
    const flight = Animated.timing(progress, motion);
    flight.start();
    return () => flight.stop();
  }, [progress, toast]);

  return <Animated.View style={[toastBox(toast), style]}>{toast.content}</Animated.View>;
}
