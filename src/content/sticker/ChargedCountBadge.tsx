/*
 * A small coloured pill with a shortened count, wrapped in a spark effect that is on whenever the
 * badge is shown.
 */
import { StyleSheet, View } from 'react-native';
import { type Color, contrastingForeground } from '@/core/color';
import { formatCountCompact } from '@/ui/format/counts';
import { ShockEffect } from '@/ui/sprite/ShockEffect';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

interface ChargedCountBadgeProps {
  count: number;
  /**
   * Fills the pill; the text colour is derived from it, so that the count stands out on any fill.
   */
  color: Color;
  /**
   * Goes to the effect only. The pill takes its size from its text, but is at least 32 wide.
   */
  size?: number;
}

/** How much charge something got. */
export const ChargedCountBadge = ({ count, color, size }: ChargedCountBadgeProps) => (
  <ShockEffect kind="wideRect" size={size}>
    <View style={[styles.badge, { backgroundColor: color }]}>
      <AppText
        variant="labelSmall"
        align="center"
        color={contrastingForeground(color)}
        numberOfLines={1}
      >
        {formatCountCompact(count, 10_000)}
      </AppText>
    </View>
  </ShockEffect>
);

const styles = StyleSheet.create({
  badge: {
    minWidth: 32,
    paddingHorizontal: 6,
    paddingVertical: space.xxs,
    borderRadius: 7.5,
    overflow: 'hidden',
  },
});
