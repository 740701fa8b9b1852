import { StyleSheet, View } from 'react-native';
import Animated, { cubicBezier } from 'react-native-reanimated';
import { AppIcon } from '@/ui/icons/AppIcon';
import { useReducedMotion } from '@/ui/motion/motion';
import { AppText } from '@/ui/text/AppText';
import { spokenProgress } from '@/ui/text/spokenValue';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

interface QuestProgressBarProps {
  current: number;
  max: number;
  /** One piece for each step, in place of a bar that fills. */
  isSegmented?: boolean;
  /** A check mark in place of the numbers. */
  showCheck?: boolean;
  hideLabel?: boolean;
  /** The name of the progress, for screen readers. */
  label?: string;
}

const glide = cubicBezier(0.455, 0.03, 0.515, 0.955);
/** More steps than this can't be told apart. */
const MOST_SEGMENTS = 30;

/** In whole percent: something that has begun is never 0, and nothing is 100 before it is done. */
export const shownPercent = (current: number, max: number): number => {
  const percent = max > 0 ? (current * 100) / max : 0;
  return percent < 50 ? Math.ceil(percent) : Math.floor(percent);
};

/** How far something is on its way. */
export function QuestProgressBar(props: QuestProgressBarProps) {
  const { current, max, isSegmented = false, showCheck = false, hideLabel = false } = props;
  const text = isSegmented ? `${current}/${max}` : `${shownPercent(current, max)}%`;
  return (
    <View
      {...spokenProgress(props.label ?? 'Progress', shownPercent(current, max))}
      aria-valuetext={text}
      style={styles.row}
    >
      {isSegmented && max <= MOST_SEGMENTS ? (
        <Segments current={current} max={max} />
      ) : (
        <Bar share={max > 0 ? current / max : 0} />
      )}
      {!hideLabel &&
        (showCheck ? (
          <AppIcon name="check" size={12} color="accent" />
        ) : (
          <AppText variant="labelSmall" color="fgMuted">
            {text}
          </AppText>
        ))}
    </View>
  );
}

function Segments({ current, max }: { current: number; max: number }) {
  const { accent, fgQuarter } = usePalette();
  return Array.from({ length: max }, (_, index) => (
    <View
      // biome-ignore lint/suspicious/noArrayIndexKey: a segment is its place
      key={index}
      style={[styles.track, { backgroundColor: index < current ? accent : fgQuarter }]}
    />
  ));
}

function Bar({ share }: { share: number }) {
  const { accent, fgQuarter } = usePalette();
  const isStill = useReducedMotion();
  const isWhole = share <= 0 || share >= 1;
  const shown = isWhole ? Math.min(Math.max(share, 0), 1) : Math.min(Math.max(share, 0.03), 0.97);
  return (
    <View style={[styles.track, { backgroundColor: fgQuarter }]}>
      <Animated.View
        style={[
          styles.filled,
          { width: `${shown * 100}%`, backgroundColor: accent },
          {
            transitionProperty: 'width',
            transitionDuration: isStill ? 0 : 500,
            transitionTimingFunction: glide,
          },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: 16 },
  track: { flex: 1, height: 4, borderRadius: radius.sm, overflow: 'hidden' },
  filled: { height: '100%', borderRadius: radius.sm },
});
