import type { StyleProp, TextStyle } from 'react-native';
import type { Color } from '@/core/color';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { type PaletteColor, resolveColor } from '@/ui/theme/palette';
import { Glyph } from './Glyph';
import { glyphs, type IconName } from './glyphs';

export type { IconName };

interface AppIconProps {
  name: IconName;
  size?: number;
  color?: PaletteColor | Color;
  style?: StyleProp<TextStyle>;
}

/** A glyph of the icon font. It is silent to screen readers: what it stands on has the name. */
export function AppIcon({ name, size = 16, color = 'foreground', style }: AppIconProps) {
  const palette = usePalette();
  return (
    <Glyph
      letter={String.fromCodePoint(glyphs[name])}
      size={size}
      color={resolveColor(palette, color)}
      style={style}
    />
  );
}
