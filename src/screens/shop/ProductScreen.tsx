/*
 * Shows a single product on its own page, from its picture to the stickers it contains.
 * ProductScreen makes one ProductOffer for the id and loads it after mounting, and that offer is
 * then shared by the parts below. Offer waits for the details and hands them on to the stage,
 * ObtainArea and Prices. A recipient chosen through ObtainArea reaches Prices by way of the offer,
 * not through props between the two.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Balances } from '@/content/currency/Balances';
import { ProductStage } from '@/content/shop/ProductStage';
import { BackpackStickerCell } from '@/content/sticker/BackpackStickerCell';
import { UserShopCard } from '@/content/user/UserShopCard';
import { ShopProductType, shopProductTypeLabels } from '@/models/shop';
import type { ShopProductId } from '@/models/shopProduct';
import type { ProductDetails } from '@/services/shop/fetchProduct';
import { ProductOffer } from '@/services/shop/ProductOffer';
import { illustrations } from '@/ui/assets/illustrations';
import { PaddedColumn } from '@/ui/layout/AppPadding';
import { PageFrame } from '@/ui/layout/PageFrame';
import { GridLayout } from '@/ui/lists/GridLayout';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { useTooltip } from '@/ui/touch/useTooltip';
import { ObtainArea } from './ObtainArea';
import { Prices } from './Prices';

/** One product: what it is, what it costs, and who it is for. */
export function ProductScreen(id: ShopProductId) {
  // The offer also carries the chosen recipient, so it has to survive renders; a new one each time
  // would lose the choice and the loaded details.
  const [offer] = useState(() => new ProductOffer(id));
  // Discards what load returns, as an effect may return nothing but a cleanup function.
  useEffect(() => void offer.load(), [offer]);
  return (
    <PageFrame title={shopProductTypeLabels[id.kind]} actions={<Balances />}>
      <LoadStateBuilder
        asPage={false}
        controller={offer.errors}
        builder={() => <Offer offer={offer} />}
      />
    </PageFrame>
  );
}

/**
 * Three cases are kept apart. Without details the page is loading; details without a product give
 * the apology, with the owner's card still above it if there is an owner; a product without a sale
 * shows everything but the prices.
 */
function Offer({ offer }: { offer: ProductOffer }) {
  const details = useRefValue(offer.details);
  return (
    <PagedScrollView isLoading={!details} bottomSpacing={space.xl}>
      {details && (
        <PaddedColumn style={styles.column}>
          {details.owner && <UserShopCard user={details.owner} location="shop-product" />}
          {details.product ? (
            <>
              <ProductStage product={details.product} />
              <ObtainArea offer={offer} details={details} />
              {details.sale && <Prices offer={offer} sale={details.sale} />}
              <About kind={offer.id.kind} />
              <Contents details={details} />
            </>
          ) : (
            <EmptyState
              scrollable={false}
              illustration={illustrations.extremeSadness}
              message="We couldn't find what you were looking for. Please try again another time."
            />
          )}
        </PaddedColumn>
      )}
    </PagedScrollView>
  );
}

/**
 * The Record type demands a text for each ShopProductType, so a newly added type fails to compile
 * until it has one here.
 */
const about: Record<ShopProductType, string> = {
  [ShopProductType.stickerPack]:
    "You'll get a random selection of these stickers when you open this pack. Collect them all! Place them on top of posts!",
  [ShopProductType.background]:
    'Backgrounds can be added to your posts to make your content stand out in the feeds.',
  [ShopProductType.avatarFrame]:
    'Equip an avatar frame to make yourself stand out in the community.',
};

/**
 * The kind comes from the id that was asked for, so the text doesn't depend on the loaded product.
 * Packs get an extra line to tap.
 */
const About = ({ kind }: { kind: ShopProductType }) => (
  <View>
    <AppText align="center">{about[kind]}</AppText>
    {kind === ShopProductType.stickerPack && <EatThem />}
  </View>
);

/**
 * The tooltip is anchored to the inner view, which hugs the text, and not to the padded touch
 * area. Setting collapsable to false keeps React Native from flattening that view away, which
 * would leave the ref without a native view to point at.
 */
function EatThem() {
  const { anchor, tell } = useTooltip();
  return (
    <Tappable aria-label="Eat them!" onPress={() => tell('yum')} style={styles.eat}>
      <View ref={anchor} collapsable={false}>
        <AppText size={11}>Eat them!</AppText>
      </View>
    </Tappable>
  );
}

/**
 * The cell takes a backpack entry, so each sticker is wrapped in an object with that one field.
 * Cells are drawn at 60 in columns of at most 80. Empty contents leave the grid without cells.
 */
const Contents = ({ details: { contents } }: { details: ProductDetails }) => (
  <GridLayout
    items={contents}
    keyOf={(sticker) => sticker.peek().id}
    maxItemWidth={80}
    columnSpacing={space.sm}
    rowSpacing={space.md}
    renderItem={(sticker) => <BackpackStickerCell entry={{ sticker }} size={60} />}
  />
);

const styles = StyleSheet.create({
  column: { gap: space.lg },
  eat: { alignSelf: 'center', padding: space.xs },
});
