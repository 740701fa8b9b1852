import { StyleSheet, View } from 'react-native';
import { withAlpha } from '@/core/color';
import type { Illustration } from '@/ui/assets/illustrations';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius } from '@/ui/theme/spacing';

const HEIGHT = 120;

/** A wide box with a drawing, which a page of the app's own begins with. */
export function IllustratedBanner({ illustration }: { illustration: Illustration }) {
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
      <IllustrationImage illustration={illustration} maxHeight={HEIGHT * 1.15} />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    overflow: 'hidden',
  },
});
