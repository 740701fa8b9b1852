import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { AppLogger } from '@/core/logger';
import { onRotation } from '@/platform/gyroscope';
import { nativeDriver, useReducedMotion } from './motion';
import { TILT_RANGE, TiltTracker } from './tilt';

const logger = new AppLogger('AppGyroParallax');
const MOVE_MS = 500;

interface GyroTiltProps {
  /** Nobody looks at it now: it stays where it is, and the sensor may rest. */
  isResting?: boolean;
  children: ReactNode;
}

/** Moves what it holds a little against the device, as if there were depth. */
export function GyroTilt({ isResting = false, children }: GyroTiltProps) {
  const offset = useRef(new Animated.ValueXY()).current;
  const isStill = useReducedMotion();
  useEffect(() => {
    if (isStill || isResting) return;
    const tracker = new TiltTracker();
    try {
      return onRotation((rate) => {
        const toValue = tracker.add(rate);
        if (!toValue) return;
        Animated.timing(offset, {
          toValue,
          duration: MOVE_MS,
          easing: Easing.linear,
          useNativeDriver: nativeDriver,
        }).start();
      });
    } catch (error) {
      logger.severe('Failed to get gyroscrope listener', error);
    }
  }, [isStill, isResting, offset]);
  return (
    <View style={styles.frame}>
      <Animated.View style={[styles.content, { transform: offset.getTranslateTransform() }]}>
        {children}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden' },
  // Larger than the frame, so that its edges never come into view.
  content: { position: 'absolute', inset: -TILT_RANGE },
});
