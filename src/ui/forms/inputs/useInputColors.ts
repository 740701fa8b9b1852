import { Platform } from 'react-native';
import { withAlpha } from '@/core/color';
import { usePalette } from '@/ui/theme/AppThemeScope';

/**
 * Around the letters of an input. iPhones take one color for the cursor and, fainter, for marked
 * words; Android paints the marks just as they are given, and must leave the words readable.
 */
export function useInputColors() {
  const { accent, fgMuted } = usePalette();
  const isAndroid = Platform.OS === 'android';
  return {
    placeholderTextColor: fgMuted,
    selectionColor: isAndroid ? withAlpha(accent, 0.35) : accent,
    ...(isAndroid && { cursorColor: accent, selectionHandleColor: accent }),
  };
}
