import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { spokenProgress } from '@/ui/text/spokenValue';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';
import type { BarContent, BarLabel } from './noticeBar';

const LABEL_MS = 300;
const LABEL_HEIGHT = 28;

interface NoticeProgressProps {
  bar: Ref<BarContent>;
  picture: ReactNode;
}

/** A bar that fills, under a label that changes as it does. */
export function NoticeProgress({ bar, picture }: NoticeProgressProps) {
  const { label, fraction, durationMs } = useRefValue(bar);
  const palette = usePalette();
  const [filled] = useState(() => new Animated.Value(fraction));
  useEffect(() => {
    const easing = Easing.bezier(0.42, 0, 0.58, 1);
    const motion = { toValue: fraction, duration: durationMs, easing, useNativeDriver: false };
    Animated.timing(filled, motion).start();
  }, [filled, fraction, durationMs]);
  const width = filled.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] });
  return (
    <View style={styles.box}>
      <View
        {...spokenProgress('Progress', fraction * 100)}
        style={[styles.track, { backgroundColor: palette.faint }]}
      >
        <Animated.View style={[styles.fill, { width, backgroundColor: palette.highlight }]} />
      </View>
      <ChangingLabel label={label} picture={picture} />
    </View>
  );
}

interface ChangingLabelProps {
  label: BarLabel;
  picture: ReactNode;
}

const keyOf = (label: BarLabel) => (typeof label === 'string' ? label : label.text);

/** The new label rises into place while the old one rises out of it. */
function ChangingLabel({ label, picture }: ChangingLabelProps) {
  const [motion] = useState(() => new Animated.Value(1));
  const last = useRef<{ now: BarLabel; before: BarLabel | null }>({ now: label, before: null });
  if (keyOf(last.current.now) !== keyOf(label)) {
    last.current = { now: label, before: last.current.now };
  }
  const key = keyOf(label);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new label starts the motion again
  useEffect(() => {
    motion.setValue(0);
    const easing = Easing.bezier(1, 0, 0, 1);
    Animated.timing(motion, {
      toValue: 1,
      duration: LABEL_MS,
      easing,
      useNativeDriver: false,
    }).start();
  }, [key, motion]);
  const rise = (from: number, to: number) =>
    motion.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  const { before } = last.current;
  return (
    <View style={styles.labels}>
      {before && (
        <Animated.View
          aria-hidden
          style={[
            styles.label,
            { opacity: rise(1, 0), transform: [{ translateY: rise(0, -LABEL_HEIGHT) }] },
          ]}
        >
          <LabelContent label={before} picture={picture} />
        </Animated.View>
      )}
      <Animated.View
        style={[
          styles.label,
          { opacity: motion, transform: [{ translateY: rise(LABEL_HEIGHT, 0) }] },
        ]}
      >
        <LabelContent label={label} picture={picture} />
      </Animated.View>
    </View>
  );
}

function LabelContent({ label, picture }: ChangingLabelProps) {
  if (label === 'picture') return picture;
  if (label === 'done') return <AppIcon name="check" size={20} color="accent" />;
  return (
    <AppText variant="labelSmall" weight={700} align="center">
      {label.text}
    </AppText>
  );
}

const styles = StyleSheet.create({
  box: { height: LABEL_HEIGHT, justifyContent: 'center' },
  track: { height: 4, borderRadius: radius.pill, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: radius.pill },
  labels: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  label: { position: 'absolute', alignItems: 'center', justifyContent: 'center' },
});
