/*
 * Draws a bar that empties as a text nears its limit, and tells screen readers the same. What is
 * left is clamped for the bar's width only, so a text that is too long shows and speaks a negative
 * number beside an empty bar.
 */
import { StyleSheet, View } from 'react-native';
import { spokenAs } from '@/ui/text/spokenAs';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { AppText } from './AppText';

/** How much room a text has left, as a bar of health; the last tenth is counted. */
export function HpMeter({ used, limit }: { used: number; limit: number }) {
  const { faint, highlight } = usePalette();
  const left = limit - Math.max(used, 0);
  // With a limit of 500, 450 used leaves 50, a share of 0.1, at which the number appears; 520 used
  // leaves -20 and a share of 0.
  const share = Math.min(Math.max(left / limit, 0), 1);
  return (
    <View
      {...spokenAs('meter', 'Characters left')}
      aria-valuemin={0}
      aria-valuemax={limit}
      aria-valuenow={left}
      aria-valuetext={String(left)}
      style={styles.row}
    >
      <AppText variant="labelMedium" color="fgMuted">
        HP
      </AppText>
      <View style={[styles.bar, { backgroundColor: faint }]}>
        <View style={[styles.fill, { width: `${share * 100}%`, backgroundColor: highlight }]} />
      </View>
      {share <= 0.1 && (
        <AppText variant="labelMedium" color={left < 0 ? 'notice' : 'foreground'}>
          {left}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  bar: { flex: 1, height: 8, borderRadius: radius.sm, overflow: 'hidden' },
  fill: { height: '100%' },
});
