/*
 * Draws a tab's name and, beside it, an optional pill with a count. Being selected changes only
 * the color of the name; the pill keeps the palette's highlight colors either way. A long name
 * gives way first: it shrinks within the row and wraps to a second line before it is cut off.
 */
import { StyleSheet, View } from 'react-native';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

interface TabLabelProps {
  label: string;
  /**
   * Drawn as it comes, so the caller formats it. Only undefined leaves the pill out; "0" still
   * gets one.
   */
  count?: string;
  isSelected: boolean;
}

/** The label of a tab: its name and, in a pill, how many things are behind it. */
export function TabLabel({ label, count, isSelected }: TabLabelProps) {
  const { highlight, highlightFg } = usePalette();
  return (
    <View style={styles.row}>
      <AppText
        size={15}
        weight={700}
        align="center"
        numberOfLines={2}
        color={isSelected ? 'foreground' : 'fgMuted'}
        style={styles.label}
      >
        {label}
      </AppText>
      {count !== undefined && (
        <View style={[styles.pill, { backgroundColor: highlight }]}>
          <AppText size={13} weight={700} color={highlightFg}>
            {count}
          </AppText>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  label: { flexShrink: 1 },
  /** Round around a single digit. */
  pill: {
    minWidth: 22,
    alignItems: 'center',
    borderRadius: radius.pill,
    paddingHorizontal: 6,
    paddingVertical: 2,
  },
});
