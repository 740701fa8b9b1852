import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { withAlpha } from '@/core/color';
import type { Illustration } from '@/ui/assets/illustrations';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';

const HEIGHT = 120;

interface IllustratedBannerProps {
  illustration: Illustration;
  /** Below the drawing. */
  children?: ReactNode;
}

/** A wide box with a drawing, which a page of the app's own begins with. */
export function IllustratedBanner({ illustration, children }: IllustratedBannerProps) {
  const { surface, backlight, highlight } = usePalette();
  const light = `radial-gradient(circle at 50% 110%, ${withAlpha(highlight, 0.45)}, transparent 60%)`;
  const glow = `linear-gradient(210deg, ${withAlpha(backlight, 0.7)}, ${withAlpha(backlight, 0.15)} 70%)`;
  return (
    <View
      style={[
        styles.banner,
        { backgroundColor: surface, backgroundImage: `${light}, ${glow}` } as object,
      ]}
    >
      <View style={styles.drawing}>
        <IllustrationImage illustration={illustration} maxHeight={HEIGHT * 1.15} />
      </View>
      {children && <View style={styles.below}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { borderRadius: radius.md, overflow: 'hidden' },
  drawing: {
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  below: { padding: space.md, paddingTop: 0 },
});
