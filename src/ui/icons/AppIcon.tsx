import { type StyleProp, Text, type TextStyle } from 'react-native';
import type { Color } from '@/core/color';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { type PaletteColor, resolveColor } from '@/ui/theme/palette';
import { trimmed } from '@/ui/theme/typography';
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
    <Text
      aria-hidden
      allowFontScaling={false}
      selectable={false}
      style={[
        {
          fontFamily: 'Veskicon',
          fontSize: size,
          lineHeight: size,
          width: size,
          textAlign: 'center',
          ...trimmed,
          color: resolveColor(palette, color),
        },
        style,
      ]}
    >
      {String.fromCodePoint(glyphs[name])}
    </Text>
  );
}
