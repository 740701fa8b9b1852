/*
 * Draws mastery as a thin track with a filled part, and reports the same value to screen readers.
 * Everything is derived from one clamped number, so the bar, the spoken value and the star can't
 * disagree.
 */
import { StyleSheet, View } from 'react-native';
import { AppIcon } from '@/ui/icons/AppIcon';
import { spokenProgress } from '@/ui/text/spokenValue';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

/** How far the user has mastered a sticker, in percent; a star at its end once they have. */
export function StickerMasteryBar({ mastery }: { mastery: number }) {
  const { accent, biBg, biFg, fgQuarter } = usePalette();
  // The fill is a percentage width and would leave the track above 100: 140 becomes 100, and -5
  // becomes 0.
  const value = Math.min(Math.max(mastery, 0), 100);
  return (
    <View
      {...spokenProgress('Mastery', value)}
      style={[styles.track, { backgroundColor: fgQuarter }]}
    >
      <View style={[styles.filled, { width: `${value}%`, backgroundColor: accent }]} />
      {value > 99 && (
        <View style={[styles.badge, { backgroundColor: biBg }]}>
          <AppIcon name="star" size={11} color={biFg} />
        </View>
      )}
    </View>
  );
}

/**
 * Taller than the track, so the star is moved up by half the difference: (4 - 15) / 2 is -5.5,
 * which centres it.
 */
const BADGE = 15;

const styles = StyleSheet.create({
  track: { height: 4, marginHorizontal: space.xs, borderRadius: radius.sm },
  filled: { height: '100%', borderRadius: radius.sm },
  badge: {
    position: 'absolute',
    right: -space.xxs,
    top: (4 - BADGE) / 2,
    width: BADGE,
    height: BADGE,
    borderRadius: BADGE,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
