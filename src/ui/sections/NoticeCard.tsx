import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { type Color, contrastingForeground } from '@/core/color';
import { GlidingBox } from '@/ui/motion/GlidingBox';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { type PaletteColor, resolveColor } from '@/ui/theme/palette';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface NoticeCardProps {
  color?: PaletteColor | Color;
  /** The name of the action, for screen readers. */
  label?: string;
  onPress?: () => void;
  /** Its padding and corners, where they differ from those of a card. */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A box of any color, whose content can be read on it. */
export function NoticeCard({
  color = 'surface',
  label,
  onPress,
  style,
  children,
}: NoticeCardProps) {
  const ground = resolveColor(usePalette(), color);
  const isDark = contrastingForeground(ground) === '#ffffff';
  const card = (
    <GlidingBox backgroundColor={ground} borderColor={ground} style={[styles.card, style]}>
      <AppThemeBuilder brightness={isDark ? 'dark' : 'light'}>{children}</AppThemeBuilder>
    </GlidingBox>
  );
  if (!onPress) return card;
  return (
    <Tappable aria-label={label} onPress={onPress} style={styles.corners}>
      {card}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  corners: { borderRadius: radius.md },
  card: { padding: space.md, borderRadius: radius.md, overflow: 'hidden' },
});
