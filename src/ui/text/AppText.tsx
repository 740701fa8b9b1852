import { useContext } from 'react';
import { Text, type TextProps, type TextStyle } from 'react-native';
import type { Color } from '@/core/color';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { type PaletteColor, resolveTextColor } from '@/ui/theme/palette';
import {
  type FontWeight,
  fontFamilyOf,
  type TextVariant,
  type TypeOverrides,
  textStyleOf,
} from '@/ui/theme/typography';
import { pressKeys } from '@/ui/touch/pressKeys';
import { isMeant } from '@/ui/touch/secondTap';
import { TextGrowth } from './textGrowth';

export interface AppTextProps extends TextProps, TypeOverrides {
  variant?: TextVariant;
  /** One of the palette's colors by name, or any other. */
  color?: PaletteColor | Color;
  align?: TextStyle['textAlign'];
}

/** A text of its own. Parts of it that look different are `TextSpan`s inside. */
export function AppText({
  variant = 'bodyMedium',
  weight,
  size,
  italic,
  color = 'foreground',
  align,
  style,
  ...rest
}: AppTextProps) {
  const palette = usePalette();
  return (
    <Text
      maxFontSizeMultiplier={useContext(TextGrowth)}
      {...rest}
      {...linkProps(rest)}
      style={[
        textStyleOf(variant, { weight, size, italic }),
        { color: resolveTextColor(palette, color), textAlign: align },
        style,
      ]}
    />
  );
}

const linkProps = ({ role, onPress }: TextProps): TextProps | undefined =>
  onPress && {
    ...pressKeys(role, onPress as () => void),
    onPress: (event) => isMeant(event) && onPress(event),
  };

interface TextSpanProps extends TextProps {
  color?: PaletteColor | Color;
  weight?: FontWeight;
}

/** A run inside an `AppText`: in that text's style, but for what it says itself. */
export function TextSpan({ color, weight, style, ...rest }: TextSpanProps) {
  const palette = usePalette();
  return (
    <Text
      {...rest}
      {...linkProps(rest)}
      style={[
        color !== undefined && { color: resolveTextColor(palette, color) },
        weight !== undefined && { fontFamily: fontFamilyOf('Nunito', weight) },
        style,
      ]}
    />
  );
}
