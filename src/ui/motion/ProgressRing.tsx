/*
 * Builds a ring from a faint full circle and two clipped halves, in which a colored half ring
 * turns into view. State starts at 0 and takes `props.value` after mounting, which gives the
 * transitions something to run from. The right half fills first and the left one after a delay of
 * half the duration.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { spokenProgress } from '@/ui/text/spokenValue';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { useReducedMotion } from './motion';

interface ProgressRingProps {
  /** From 0 to 1. It fills up to there when it comes into view. */
  value: number;
  size: number;
  thickness?: number;
  duration?: number;
  label: string;
  children?: ReactNode;
}

/** A ring that fills clockwise from its top, around whatever stands in it. */
export function ProgressRing(props: ProgressRingProps) {
  const { size, thickness = 8, duration = 1000, label, children } = props;
  const { faint, accent } = usePalette();
  const isStill = useReducedMotion();
  // With reduced motion the ring starts at its value, as nothing is to be played.
  const [value, setValue] = useState(isStill ? props.value : 0);
  useEffect(() => setValue(props.value), [props.value]);
  const ring = { width: size, height: size, borderRadius: size / 2, borderWidth: thickness };
  // The outer View is a window on one side of the ring. The colored arc starts on the other side,
  // out of sight, and turns in clockwise: a `share` of 0.25 turns it by 90 degrees and shows a
  // quarter.
  const half = (side: 'left' | 'right', share: number, delay: number) => (
    <View style={[styles.half, { width: size / 2, height: size }, { [side]: 0 }]}>
      <Animated.View
        style={[
          styles.turning,
          { width: size, height: size, [side]: 0 },
          {
            transform: [{ rotate: `${share * 360}deg` }],
            transitionProperty: 'transform',
            transitionDuration: isStill ? 0 : duration / 2,
            transitionDelay: isStill ? 0 : delay,
            transitionTimingFunction: delay > 0 ? 'ease-out' : value > 0.5 ? 'ease-in' : 'ease',
          },
        ]}
      >
        {/* The half that turns into view. */}
        <View style={[styles.half, { width: size / 2, height: size }, { [opposite[side]]: 0 }]}>
          <View style={[styles.arc, ring, { borderColor: accent, [opposite[side]]: 0 }]} />
        </View>
      </Animated.View>
    </View>
  );
  // A value of 0.75 gives the right half 0.5, a turn of 180 degrees, and the left half 0.25.
  // Screen readers get `props.value`, not the state that starts at 0.
  return (
    <View
      {...spokenProgress(label, props.value * 100)}
      accessible
      style={{ width: size, height: size }}
    >
      <View style={[styles.arc, ring, { borderColor: faint }]} />
      {half('right', Math.min(value, 0.5), 0)}
      {half('left', Math.max(value - 0.5, 0), duration / 2)}
      <View style={styles.middle}>{children}</View>
    </View>
  );
}

const opposite = { left: 'right', right: 'left' } as const;

const styles = StyleSheet.create({
  half: { position: 'absolute', top: 0, overflow: 'hidden' },
  turning: { position: 'absolute', top: 0 },
  arc: { position: 'absolute', top: 0 },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
