import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { nativeDriver, useReducedMotion } from '@/ui/motion/motion';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { type FlightFrame, flightAt } from './flight';
import type { Toast, ToastStack } from './ToastStack';

interface ToastLayerProps {
  stack: ToastStack;
  /** Where the toasts come from. */
  children?: ReactNode;
}

/** Draws what a stack throws, from the middle of its anchor. */
export function ToastLayer({ stack, children }: ToastLayerProps) {
  const toasts = useRefValue(stack.toasts);
  return (
    <View style={styles.box}>
      {children}
      <View style={styles.layer}>
        {toasts.map((toast) => (
          <FlyingToast key={toast.id} toast={toast} />
        ))}
      </View>
    </View>
  );
}

/** Enough places on the way for the arc to look round. */
const moments = Array.from({ length: 25 }, (_, step) => step / 24);

function FlyingToast({ toast }: { toast: Toast }) {
  const progress = useRef(new Animated.Value(0)).current;
  const isStill = useReducedMotion();
  const style = useMemo(() => {
    const frames = moments.map((moment) => flightAt(moment, toast.launch));
    const follow = <Value extends string | number>(read: (frame: FlightFrame) => Value) =>
      progress.interpolate({ inputRange: moments, outputRange: frames.map(read) as number[] });
    const opacity = follow((frame) => frame.opacity);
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
    const motion = { toValue: 1, duration, easing: Easing.linear, useNativeDriver: nativeDriver };
    const flight = Animated.timing(progress, motion);
    flight.start();
    return () => flight.stop();
  }, [progress, toast]);

  const { boxSize } = toast;
  return (
    <Animated.View style={[styles.toast, { minWidth: boxSize, minHeight: boxSize }, style]}>
      {toast.content}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  box: { flexShrink: 1 },
  layer: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  toast: { position: 'absolute', alignItems: 'center', justifyContent: 'center' },
});
