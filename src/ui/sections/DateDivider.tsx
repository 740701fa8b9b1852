/*
 * Draws a date in a pill between two lines, all three on the same background color.
 */
import { StyleSheet, View } from 'react-native';
import { formatDateWithStyle } from '@/ui/format/dates';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

interface DateDividerProps {
  date: Date;
  /** Stands on a picture or a strong color. */
  highlighted?: boolean;
}

/** Begins a new day in a list that runs through time. */
export function DateDivider({ date, highlighted = false }: DateDividerProps) {
  const { surface } = usePalette();
  // A highlighted divider leaves the palette aside: half-transparent black under white text stays
  // the same in any theme.
  const backgroundColor = highlighted ? 'rgba(0, 0, 0, 0.5)' : surface;
  // One element is placed twice. Both copies have `flex: 1` and share the remaining width equally,
  // which keeps the pill in the middle.
  const line = <View style={[styles.line, { backgroundColor }]} />;
  return (
    <View style={styles.row}>
      {line}
      <View style={[styles.pill, { backgroundColor }]}>
        <AppText
          variant="titleLarge"
          weight={700}
          size={12}
          color={highlighted ? '#ffffff' : 'foreground'}
        >
          {formatDateWithStyle(date, 'mediumDate')}
        </AppText>
      </View>
      {line}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  line: { flex: 1, height: 1.5 },
  pill: { padding: space.sm, borderRadius: radius.sm },
});
