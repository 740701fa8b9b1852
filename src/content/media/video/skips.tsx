import { useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { nativeDriver } from '@/ui/motion/motion';
import { AppText } from '@/ui/text/AppText';
import type { AppVideoController } from '@/ui/video/AppVideoController';

const SHOWN_MS = 1000;
const SKIP_SECONDS = 5;

/** Skips in one direction, one soon after the other, which count together. */
interface SkipRun {
  /** From 1, as a skip is made, to 0. */
  left: Animated.Value;
  seconds: number;
}

/** Double taps skip; what they add up to is shown for a moment. */
export function useSkips(controller: AppVideoController) {
  const back = useSkipRun(controller);
  const forward = useSkipRun(controller);
  const skip = (direction: 'back' | 'forward') => {
    if (direction === 'back') {
      back.extend();
      void controller.skipBack();
    } else {
      forward.extend();
      void controller.skipForward();
    }
  };
  return { back: back.run, forward: forward.run, skip };
}

function useSkipRun(controller: AppVideoController) {
  const left = useRef(new Animated.Value(0)).current;
  const [seconds, setSeconds] = useState(0);
  const extend = () => {
    // The place it skips to is there soon enough.
    controller.allowSpinner.set(false);
    setSeconds((before) => before + SKIP_SECONDS);
    left.setValue(1);
    const fade = { toValue: 0, duration: SHOWN_MS, useNativeDriver: nativeDriver };
    Animated.timing(left, fade).start(({ finished }) => {
      if (!finished) return;
      setSeconds(0);
      controller.allowSpinner.set(true);
    });
  };
  const run: SkipRun = { left, seconds };
  return { run, extend };
}

export function SkipIndicator({ icon, run }: { icon: IconName; run: SkipRun }) {
  const scale = run.left.interpolate({ inputRange: [0, 1], outputRange: [0.75, 2.25] });
  return (
    <View style={styles.half}>
      {run.seconds > 0 && (
        <Animated.View style={[styles.indicator, { opacity: run.left }]}>
          <Animated.View style={{ transform: [{ scale }] }}>
            <AppIcon name={icon} size={24} color="#ffffff" />
          </Animated.View>
          <AppText weight={700} color="#ffffff" role="status">{`${run.seconds}s`}</AppText>
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  half: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  indicator: { alignItems: 'center', gap: 20 },
});
