/*
 * Draws one line of text, after an icon if there is one, on a small rounded ground. The variant
 * picks a pair of color names, the palette in force turns them into colors, and a color from the
 * caller wins over its half of the pair. Icon and text share one color and one size.
 */
import { StyleSheet, View } from 'react-native';
import type { Color } from '@/core/color';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { PaletteColor } from '@/ui/theme/palette';
import { radius, space } from '@/ui/theme/spacing';

type TagVariant = 'standard' | 'highlight' | 'notice';

/**
 * Names of palette colors and not colors themselves, so that a tag follows the theme around it. A
 * variant added to the type doesn't compile until it has a pair here.
 */
const looks: Record<TagVariant, [background: PaletteColor, foreground: PaletteColor]> = {
  standard: ['surface', 'foreground'],
  highlight: ['biBg', 'biFg'],
  notice: ['notice', 'noticeFg'],
};

export interface AppTagProps {
  text: string;
  icon?: IconName;
  bold?: boolean;
  variant?: TagVariant;
  backgroundColor?: Color;
  foregroundColor?: Color;
  fontSize?: number;
}

/** A small label: "Friend", "Draft", the name of a role. */
export function AppTag({ text, icon, bold, variant = 'standard', ...own }: AppTagProps) {
  const palette = usePalette();
  const [background, foreground] = looks[variant];
  // Each color falls back by itself: a "notice" tag given only a background still writes in
  // noticeFg.
  const color = own.foregroundColor ?? palette[foreground];
  const fontSize = own.fontSize ?? 11;
  return (
    <View style={[styles.tag, { backgroundColor: own.backgroundColor ?? palette[background] }]}>
      {icon && <AppIcon name={icon} size={fontSize} color={color} />}
      <AppText
        variant="labelSmall"
        weight={bold ? 700 : 400}
        size={fontSize}
        color={color}
        numberOfLines={1}
        style={styles.text}
      >
        {text}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: space.xs,
    paddingHorizontal: space.xs,
    paddingVertical: space.xxs,
    borderRadius: radius.sm,
  },
  text: { flexShrink: 1 },
});
