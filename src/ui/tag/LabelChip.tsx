/*
 * Draws white text on a ground of the caller's color, with optional content before it and up to
 * two icons after it. Only the border can come from the palette, so the ground stays the same in
 * each theme.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Color } from '@/core/color';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

interface LabelChipProps {
  label: string;
  /**
   * The ground; text and icons stay white on it.
   */
  color: Color;
  borderColor?: Color;
  leading?: ReactNode;
  icon?: IconName;
  trailingIcon?: IconName;
  /**
   * Has an effect only together with `leading`.
   */
  dense?: boolean;
}

/** A compact colored label with white text. */
export function LabelChip({ label, color, borderColor, leading, dense, ...icons }: LabelChipProps) {
  const { faint } = usePalette();
  const border = { backgroundColor: color, borderColor: borderColor ?? faint };
  // Alone, the text gets its left, upper and lower padding from the chip. With leading content the
  // wrapper around that brings the padding instead, and a dense one pads only towards the text, so
  // that a picture can reach the chip's border.
  return (
    <View style={[styles.chip, !leading && styles.alone, border]}>
      {leading && <View style={dense ? styles.denseLeading : styles.leading}>{leading}</View>}
      <AppText size={12} color="#ffffff">
        {label}
      </AppText>
      {icons.icon && <WhiteIcon name={icons.icon} />}
      {icons.trailingIcon ? <WhiteIcon name={icons.trailingIcon} /> : null}
    </View>
  );
}

const WhiteIcon = ({ name }: { name: IconName }) => (
  <AppIcon name={name} size={12} color="#ffffff" style={styles.icon} />
);

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    paddingRight: space.xs,
    borderRadius: radius.sm,
    borderWidth: 1.5,
  },
  alone: { paddingLeft: space.xs, paddingVertical: space.xxs },
  leading: { paddingHorizontal: space.xs, paddingVertical: space.xxs },
  denseLeading: { paddingRight: space.xs },
  icon: { marginLeft: space.xs },
});
