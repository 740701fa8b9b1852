/*
 * Draws a label followed by its level in a small pill. One flag switches the label, the pill and
 * the digits together, so their colors stay matched.
 */
import { StyleSheet, View } from 'react-native';
import { formatCount } from '@/ui/format/counts';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

interface LevelTagProps {
  label: string;
  level: number;
  /** In the theme's colors. */
  highlighted?: boolean;
}

/** A word with a level, beside a name: "Creator 12". */
export function LevelTag({ label, level, highlighted = false }: LevelTagProps) {
  const { biBg, surface } = usePalette();
  // `accessible` joins both texts into one element with one spoken label. That label holds the
  // plain number, while the pill shows it through formatCount.
  return (
    <View accessible aria-label={`${label} ${level}`} style={styles.row}>
      <AppText variant="labelSmall" color={highlighted ? 'link' : 'fgMuted'} numberOfLines={1}>
        {label}
      </AppText>
      <View style={[styles.level, { backgroundColor: highlighted ? biBg : surface }]}>
        <AppText variant="labelSmall" size={9} color={highlighted ? 'biFg' : 'foreground'}>
          {formatCount(level)}
        </AppText>
      </View>
    </View>
  );
}

/**
 * alignSelf keeps the tag as wide as its content where a column parent would stretch it.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: space.xs },
  level: { paddingHorizontal: 6, paddingVertical: space.xxs, borderRadius: radius.pill },
});
