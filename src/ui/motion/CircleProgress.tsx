import { ActivityIndicator, Platform } from 'react-native';
import type { Color } from '@/core/color';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { type PaletteColor, resolveColor } from '@/ui/theme/palette';

interface CircleProgressProps {
  size?: number;
  color?: PaletteColor | Color;
}

/** The system's own spinner. iOS knows two sizes of it. It has no other prop for its name. */
export function CircleProgress({ size = 16, color = 'accent' }: CircleProgressProps) {
  const palette = usePalette();
  return (
    <ActivityIndicator
      accessible={Platform.OS === 'ios' || undefined}
      accessibilityLabel="Loading"
      size={Platform.OS === 'ios' ? 'small' : size}
      color={resolveColor(palette, color)}
    />
  );
}
