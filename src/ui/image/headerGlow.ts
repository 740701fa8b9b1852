import type { ViewStyle } from 'react-native';
import { mixColors } from '@/core/color';
import type { AppPalette } from '@/ui/theme/palette';

/** The header of a page whose owner chose no picture: a glow in the colours of its theme. */
export function headerGlow({ background, backlight, highlight }: AppPalette): ViewStyle {
  const [from, to] = [backlight, highlight].map((color) => mixColors(background, color, 0.45));
  return { backgroundImage: `linear-gradient(135deg, ${from}, ${to})` } as ViewStyle;
}
