import type { ViewStyle } from 'react-native';
import { mixColors } from '@/core/color';
import type { AppPalette } from '@/ui/theme/palette';

/**
 * The header of a page whose owner chose no picture: a glow in the colors of its theme. It is dark, as
 * the buttons over it are white.
 */
export function headerGlow({ brightness, background, ...colors }: AppPalette): ViewStyle {
  const ground = brightness === 'dark' ? background : '#000000';
  const [from, to] = [colors.backlight, colors.highlight].map((color) =>
    mixColors(ground, color, 0.45),
  );
  return { backgroundImage: `linear-gradient(135deg, ${from}, ${to})` } as ViewStyle;
}
