/*
 * Shows a shop as one scrolling list of rows under a page frame with the balances and a QR
 * scanner. The screen makes a single Shop and starts its load after mounting; Shelves then reads
 * the shop's content and owner reactively and redraws as they arrive. The content is flattened by
 * rowsOf into header, tile and closing rows, so that the list can handle shelves of differing
 * length uniformly. The column count follows the screen width, and a change of width regroups the
 * sales into new rows.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type CSSAnimationKeyframes } from 'react-native-reanimated';
import { showClaimScanner } from '@/content/claim/showClaimScanner';
import { showKeyClaimDialog } from '@/content/claim/showKeyClaimDialog';
import { Balances } from '@/content/currency/Balances';
import { UserOwnedTitle } from '@/content/user/UserOwnedTitle';
import type { Ref } from '@/core/ref';
import type { InventoryShopProductSaleModel, User } from '@/models';
import type { ShopTarget } from '@/pages/shop';
import { Shop, type ShopShelf } from '@/services/shop/Shop';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { PaddedColumn } from '@/ui/layout/AppPadding';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useScreenSize } from '@/ui/layout/screenSize';
import { PagedRows } from '@/ui/lists/PagedScrollView';
import { useReducedMotion } from '@/ui/motion/motion';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState, IllustrationImage } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { radius, space } from '@/ui/theme/spacing';
import { ShelfHeader } from './ShelfHeader';
import { ShopCurrencyRow } from './ShopCurrencyRow';
import { ShopRewardPackCard } from './ShopRewardPackCard';
import { ShopSaleTile } from './ShopSaleTile';

/**
 * The comparison is strict: a width of 550 still gets two columns, and 551 gets four.
 */
const WIDE = 550;

const claimScanned = (code: string) =>
  showKeyClaimDialog(code, { wasDeferred: false, isNewAccount: false });

/** The shop's products, shelf by shelf. */
export function ContentShopScreen(target: ShopTarget) {
  // The initializer runs on the first render, so later renders keep the same Shop and its loaded
  // content. A changed target on a mounted screen therefore doesn't lead to a new Shop.
  const [shop] = useState(() => new Shop(target));
  // The void makes the effect return undefined, since React would take a returned value for a
  // cleanup function.
  useEffect(() => void shop.load(), [shop]);
  const owner = useRefValue(shop.owner);
  // Holds what was true at the first render, even after the owner arrives. An owner known from the
  // start has their title in place at once, and one who comes with the load slides in.
  const [wasOwnerKnown] = useState(owner !== null);
  return (
    <PageFrame
      title={owner ? <OwnerTitle owner={owner} slidesIn={!wasOwnerKnown} /> : 'Shop'}
      actions={
        <>
          <AppButton
            icon="qr-code"
            accessibilityLabel="Scan a QR code"
            onPress={() => void showClaimScanner(claimScanned)}
          />
          <Balances />
        </>
      }
    >
      <LoadStateBuilder
        asPage={false}
        controller={shop.errors}
        builder={() => <Shelves shop={shop} />}
      />
    </PageFrame>
  );
}

/** Where the address only names the owner, they become known with what they sell. */
function OwnerTitle({ owner, slidesIn }: { owner: Ref<User>; slidesIn: boolean }) {
  const isStill = useReducedMotion();
  return (
    <Animated.View
      style={slidesIn && !isStill && { animationName: slideIn, animationDuration: 300 }}
    >
      <UserOwnedTitle user={owner} title="Shop" />
    </Animated.View>
  );
}

const slideIn: CSSAnimationKeyframes = {
  from: { opacity: 0, transform: [{ translateY: 24 }] },
  to: { opacity: 1, transform: [{ translateY: 0 }] },
};

/**
 * The three kinds of row have no tag. They are told apart by whether they have a sales or a shelf
 * field, so a new kind needs a field of its own, and the checks in Shelves must learn it.
 */
type Row =
  | { key: string; shelf: ShopShelf }
  | { key: string; sales: readonly Ref<InventoryShopProductSaleModel>[] }
  | { key: 'end' };

/**
 * With two shelves and two columns, a shelf with id 7 and five sales gives the keys 7, 7/0, 7/1
 * and 7/2. The key end comes once, after the last shelf, even when there are no shelves.
 */
function rowsOf(shelves: readonly ShopShelf[], columns: number): Row[] {
  const rows = shelves.flatMap((shelf): Row[] => {
    const { id, sales } = shelf;
    // Rounding up keeps the incomplete last line: five sales in two columns make three lines, the
    // slices 0 to 2, 2 to 4 and 4 to 6, the last with a single sale. A shelf without sales makes
    // no lines.
    const lines = Array.from({ length: Math.ceil(sales.length / columns) }, (_, line) => ({
      key: `${id}/${line}`,
      sales: sales.slice(line * columns, (line + 1) * columns),
    }));
    // A lone shelf goes without its header, so its title and description aren't shown.
    return shelves.length > 1 ? [{ key: `${id}`, shelf }, ...lines] : lines;
  });
  return [...rows, { key: 'end' }];
}

function Shelves({ shop }: { shop: Shop }) {
  const content = useRefValue(shop.content);
  const owner = useRefValue(shop.owner);
  const { width } = useScreenSize();
  const columns = width > WIDE ? 4 : 2;
  // Takes off the padding at both sides and the gaps between tiles, one fewer than the columns,
  // before dividing. The spacings must match those in styles.tiles, or a full line would no longer
  // fit the width exactly.
  const tileWidth = (width - 2 * space.md - (columns - 1) * space.sm) / columns;
  const shelves = content?.shelves ?? [];
  return (
    <PagedRows
      isLoading={!content}
      onRefresh={() => shop.load()}
      rows={rowsOf(shelves, columns)}
      keyOf={({ key }) => key}
      rowsAtOnce={1}
      kindOf={(row) => ('sales' in row ? 'sales' : 'shelf' in row ? 'shelf' : 'end')}
      renderRow={(row) => {
        if ('shelf' in row) return <ShelfHeader shelf={row.shelf} />;
        if (!('sales' in row)) return <Shopkeeper />;
        return (
          <View style={styles.tiles}>
            {row.sales.map((sale) => (
              <ShopSaleTile key={sale.peek().id} sale={sale} width={tileWidth} />
            ))}
          </View>
        );
      }}
    >
      <PaddedColumn style={styles.top}>
        <ShopCurrencyRow />
        {content?.rewardPack && <ShopRewardPackCard owner={owner} pack={content.rewardPack} />}
        {shelves.length === 0 && (
          <View style={styles.empty}>
            <EmptyState
              scrollable={false}
              illustration={illustrations.noCommentsSmall}
              message="There are no items available right now."
            />
          </View>
        )}
      </PaddedColumn>
    </PagedRows>
  );
}

const Shopkeeper = () => (
  <View style={styles.end}>
    <IllustrationImage illustration={illustrations.shopkeeper} />
  </View>
);

const styles = StyleSheet.create({
  top: { gap: space.md },
  empty: { paddingVertical: space.xxl },
  tiles: {
    flexDirection: 'row',
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingBottom: space.sm,
  },
  end: {
    marginTop: space.lg,
    overflow: 'hidden',
    borderTopLeftRadius: radius.md,
    borderTopRightRadius: radius.md,
  },
});
