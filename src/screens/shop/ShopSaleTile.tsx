/*
 * Draws one sale of the shop as a tappable tile: a preview over a glow, then the product's type,
 * its name and its prices. The fields are read together in one reactive block and feed two
 * outputs, the visible parts and a single spoken label. A press opens the purchase page of the
 * product, with the target built from the product's kind and id.
 */
import { StyleSheet, View } from 'react-native';
import { spokenAmount } from '@/content/currency/CurrencyAmountChip';
import { KeyValueFlex } from '@/content/currency/KeyValueFlex';
import { CountdownBadge, useSaleTimeLeft } from '@/content/shop/CountdownBadge';
import { ShopProductPreview } from '@/content/shop/ShopProductPreview';
import { withAlpha } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { InventoryShopProductSaleModel } from '@/models';
import { shopProductTypeLabels } from '@/models/shop';
import { kindAndId, type ShopProduct } from '@/models/shopProduct';
import { openContentShopPurchasePage } from '@/pages/shop';
import { CornerRibbon } from '@/ui/image/CornerRibbon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface ShopSaleTileProps {
  sale: Ref<InventoryShopProductSaleModel>;
  width: number;
}

/** One thing for sale. */
export function ShopSaleTile({ sale, width }: ShopSaleTileProps) {
  const { surface, backlight } = usePalette();
  // Read inside the callback so that a change of the sale or of its product redraws the tile. The
  // press handler takes the product with peek() instead, because it needs the value only at the
  // moment of the press.
  const { productType, prices, isOwned, endsOn, name, product } = useReactive(() => {
    const held = sale.value;
    // The shop leaves out sales without a product.
    const product = held.product as Ref<ShopProduct>;
    return {
      productType: held.productType,
      prices: held.pricesByCurrency,
      isOwned: held.isProductOwned,
      endsOn: held.endsOn,
      name: product.value.name ?? '',
      product,
    };
  });
  // A sale without a type gets an empty text, which filter(Boolean) later drops from the label,
  // along with an empty name and the false of a product that isn't owned. An owned product named
  // Fox without a type is thus read as "Fox, owned", followed by its prices and time left.
  const type = productType ? shopProductTypeLabels[productType] : '';
  const costs = [...prices].map(([currency, amount]) => spokenAmount(currency, amount));
  const timeLeft = useSaleTimeLeft(endsOn);
  // Strongest a little above the middle, at 60% opacity, and gone at 70% of the radius. The style
  // object that takes it is cast, since backgroundImage with a CSS gradient is meant for browsers.
  const glow = `radial-gradient(circle at 50% 40%, ${withAlpha(backlight, 0.6)}, transparent 70%)`;
  return (
    <Tappable
      aria-label={[type, name, isOwned && 'owned', ...costs, timeLeft].filter(Boolean).join(', ')}
      pressScale={0.97}
      onPress={() => void openContentShopPurchasePage(kindAndId(product.peek()))}
      style={[styles.tile, { width, backgroundColor: surface }]}
    >
      <View style={[styles.picture, { height: width, backgroundImage: glow } as object]}>
        <ShopProductPreview product={product} size={width - 2 * space.md} />
        {isOwned && <CornerRibbon label="Owned" />}
        <CountdownBadge endsOn={endsOn} />
      </View>
      <View style={styles.texts}>
        <AppText size={11} color="fgMuted" align="center" numberOfLines={1}>
          {type}
        </AppText>
        <AppText size={13} weight={700} align="center" numberOfLines={2}>
          {name}
        </AppText>
      </View>
      {prices.size > 0 && <KeyValueFlex amounts={prices} fontSize={13} style={styles.prices} />}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  tile: { borderRadius: radius.md, overflow: 'hidden' },
  picture: { alignItems: 'center', justifyContent: 'center' },
  texts: { flexGrow: 1, paddingHorizontal: space.sm },
  prices: { justifyContent: 'flex-end', flexWrap: 'wrap' },
});
