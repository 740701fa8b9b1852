/*
 * Shows a product's preview at a fixed size of 200 on a lit background, with its name as a heading
 * below. The lighting is two gradients made from the current palette, so it changes with the
 * theme.
 */
import { StyleSheet, View } from 'react-native';
import { withAlpha } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { ShopProduct } from '@/models/shopProduct';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { ShopProductPreview } from './ShopProductPreview';

/** A product in the limelight, over its name. */
export function ProductStage({ product }: { product: Ref<ShopProduct> }) {
  const { surface, backlight, highlight } = usePalette();
  const name = useReactive(() => product.value.name);
  // Listed first in `backgroundImage`, so it is painted over `light`. Both fade to transparent,
  // which lets the surface color show through.
  const glow = `radial-gradient(circle at 50% 45%, ${withAlpha(highlight, 0.4)}, transparent 62%)`;
  const light = `linear-gradient(200deg, ${withAlpha(backlight, 0.55)}, transparent 75%)`;
  // The name is turned into a boolean before the `&&`, so an empty one leaves out the heading
  // rather than putting a bare string inside a `View`.
  return (
    <View style={styles.column}>
      <View
        style={[
          styles.stage,
          { backgroundColor: surface, backgroundImage: `${glow}, ${light}` } as object,
        ]}
      >
        <ShopProductPreview product={product} size={200} />
      </View>
      {!!name && (
        <AppText variant="titleLarge" size={24} align="center" role="heading">
          {name}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.md },
  stage: { alignItems: 'center', paddingVertical: space.xl, borderRadius: radius.md },
});
