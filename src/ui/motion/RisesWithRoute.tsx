import type { ReactNode } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useReducedMotion } from './motion';
import { useRouteMotion } from './routeMotion';

/** Comes up a little while the overlay around it fades in, and sinks again as that goes. */
export function RisesWithRoute({ children }: { children: ReactNode }) {
  const { entering, height } = useRouteMotion();
  const isStill = useReducedMotion();
  const translateY = entering.interpolate({ inputRange: [0, 1], outputRange: [height / 10, 0] });
  return (
    <Animated.View style={[styles.fill, !isStill && { transform: [{ translateY }] }]}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  fill: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
});
