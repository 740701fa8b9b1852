/*
 * Draws a track with one of two bars in it and tells screen readers the progress in percent. A
 * known `fraction` mounts `Filled`, which animates its width; null mounts `Running`, which loops
 * across the track. Changing between the two mounts the other bar anew, so a fraction that becomes
 * known fills up from 0.
 */
import { useEffect, useRef } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { spokenProgress } from '@/ui/text/spokenValue';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';
import { easeOutExpo } from './motion';

interface LinearProgressProps {
  /** The name of the task, for screen readers. */
  label: string;
  /** From 0 to 1; null while nobody knows. */
  fraction: number | null;
  height?: number;
}

/** A bar that fills, or runs to and fro where nobody can say how far it is. */
export function LinearProgress({ label, fraction, height = 4 }: LinearProgressProps) {
  const { highlight } = usePalette();
  const isUnknown = fraction === null;
  return (
    <View
      {...spokenProgress(label, isUnknown ? null : fraction * 100)}
      style={[styles.track, { height }]}
    >
      {isUnknown ? <Running color={highlight} /> : <Filled color={highlight} to={fraction} />}
    </View>
  );
}

function Filled({ color, to }: { color: string; to: number }) {
  // Starts empty, and later values glide on from the width reached so far.
  const filled = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    // The native driver cannot animate layout properties such as `width`, or `left` below.
    const motion = { toValue: to, duration: 500, easing: easeOutExpo, useNativeDriver: false };
    Animated.timing(filled, motion).start();
  }, [filled, to]);
  const width = filled.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] });
  return <Animated.View style={[styles.bar, { width, backgroundColor: color }]} />;
}

function Running({ color }: { color: string }) {
  const place = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const run = Animated.timing(place, {
      toValue: 1,
      duration: 1500,
      easing: Easing.inOut(Easing.ease),
      useNativeDriver: false,
    });
    const loop = Animated.loop(run);
    loop.start();
    return () => loop.stop();
  }, [place]);
  // The bar is 40% wide, so it starts just outside the left edge and ends just outside the right
  // one, where the track cuts it off. Halfway it is at 30%, in the middle.
  const left = place.interpolate({ inputRange: [0, 1], outputRange: ['-40%', '100%'] });
  return <Animated.View style={[styles.bar, styles.running, { left, backgroundColor: color }]} />;
}

const styles = StyleSheet.create({
  track: {
    borderRadius: radius.md,
    overflow: 'hidden',
    backgroundColor: 'rgba(0, 0, 0, 0.54)',
  },
  bar: { height: '100%', borderRadius: radius.md },
  running: { width: '40%' },
});
