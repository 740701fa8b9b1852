/*
 * Lays its children at the lower edge of a gradient that runs from clear to partly opaque black.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { withAlpha } from '@/core/color';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';

/** Shades the foot of a picture, so that what stands there reads well. */
export function BottomGradientBackdrop({ children }: { children: ReactNode }) {
  const { brightness } = usePalette();
  // The black ends at about 0.26 opacity in a dark theme and 0.54 in any other.
  const alpha = (brightness === 'dark' ? 66 : 138) / 255;
  return (
    <LinearGradient colors={['#00000000', withAlpha('#000000', alpha)]} style={styles.shade}>
      {children}
    </LinearGradient>
  );
}

const styles = StyleSheet.create({
  shade: { flex: 1, justifyContent: 'flex-end', paddingHorizontal: space.md },
});
