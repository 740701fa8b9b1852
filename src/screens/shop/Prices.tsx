/*
 * Shows what a product costs, one button per currency, and starts the purchase when a button is
 * pressed. Prices reads the sale reactively, runs the countdown and tells the buttons when the
 * sale is over. Each ShopPriceButton works out for itself what stands in the way of its currency,
 * and follows the shared openOrder to know whether it is the one being paid or must wait for
 * another. A finished payment closes the page through the onPaid callback.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasEnd } from '@/content/shop/hasEnd';
import type { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import type { InventoryShopProductSaleModel } from '@/models';
import { CurrencyType, currencyLabels } from '@/models/currency';
import { ShopProductType } from '@/models/shop';
import { siteBaseUrl } from '@/platform/addresses';
import { useCloser } from '@/routes/back';
import { canAffordWithBalance } from '@/services/account/balances';
import type { ProductOffer } from '@/services/shop/ProductOffer';
import { isCheckingOrder, openOrder, purchaseShopProduct } from '@/services/shop/purchase';
import { illustrations } from '@/ui/assets/illustrations';
import { ExplainedButton } from '@/ui/button/ExplainedButton';
import { formatCount } from '@/ui/format/counts';
import { shorthandTimeSince } from '@/ui/format/durations';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { liveInBrowsers, useSpokenText } from '@/ui/text/useSpokenText';
import { space } from '@/ui/theme/spacing';
import { useLiveText } from '@/ui/time/liveTime';
import { Tappable } from '@/ui/touch/Tappable';
import { confirmGift } from './confirmGift';

type Sale = Ref<InventoryShopProductSaleModel>;

interface PricesProps {
  offer: ProductOffer;
  sale: Sale;
}

const OVER = 'No longer for sale.';
/** A price that comes late appears under a finger that taps once more what has led here. */
const UNTIL_SEEN_MS = 600;
const CHECKING = 'No answer yet. Checking whether your purchase went through...';

/** The prices of a product. A tap on one buys it. */
export function Prices({ offer, sale }: PricesProps) {
  // The prices are spread into an array of currency and price pairs, which the grid, the length
  // checks and the search for Veskbux below work on.
  const { prices, endsOn } = useReactive(() => ({
    prices: [...sale.value.pricesByCurrency],
    endsOn: sale.value.endsOn,
  }));
  // This text doubles as a state. Empty means that the sale has no end to show, and equality with
  // OVER is what blocks the buttons, so OVER must stay distinct from any countdown text.
  const timeLeft = useLiveText(() => countdownText(endsOn), 1000);
  const isChecking = useRefValue(isCheckingOrder);
  useSpokenText(isChecking ? CHECKING : undefined);
  // True for a single price in Veskbux that the balance doesn't cover. A lone price of 500 with a
  // balance of 200 gives true; a second price in coins, or a balance of 500, gives false. The
  // default of an empty pair lets a sale without prices fall out at the first check instead of
  // failing.
  const isOnlyVeskbux = useReactive(() => {
    const [[currency, price] = [], ...others] = prices;
    if (currency !== CurrencyType.veskbux || price === undefined) return false;
    return others.length === 0 && !canAffordWithBalance(currency, price);
  });
  const isPack = offer.id.kind === ShopProductType.stickerPack;
  return (
    <View style={styles.column}>
      {timeLeft !== '' && <AppText align="center">{timeLeft}</AppText>}
      <GridLayout
        items={prices}
        keyOf={([currency]) => currency}
        columns={Math.min(prices.length, 2)}
        columnSpacing={space.md}
        rowSpacing={space.md}
        renderItem={([currency, price]) => (
          <ShopPriceButton {...{ offer, sale, currency, price }} isOver={timeLeft === OVER} />
        )}
      />
      {isChecking && (
        <AppText align="center" color="fgMuted" {...liveInBrowsers}>
          {CHECKING}
        </AppText>
      )}
      {isOnlyVeskbux && <AppText align="center">You can purchase this item with Veskbux</AppText>}
      {isPack && prices.some(([currency]) => currency === CurrencyType.veskbux) && <DropRates />}
    </View>
  );
}

/**
 * Measured against the server's time, so a wrong clock on the device doesn't move the end. With
 * 999 ms left the sale already counts as over; with 1000 ms left the countdown still shows.
 */
function countdownText(endsOn: Date | null): string {
  if (!hasEnd(endsOn)) return '';
  if (endsOn.getTime() - serverNow().getTime() < 1000) return OVER;
  return `Limited time only: ${shorthandTimeSince(endsOn, 'exact', { fallback: '0s' })}`;
}

interface ShopPriceButtonProps extends PricesProps {
  currency: CurrencyType;
  price: number;
  isOver: boolean;
}

function ShopPriceButton({ offer, sale, currency, price, isOver }: ShopPriceButtonProps) {
  const close = useCloser();
  // Taken once, when this button first renders, and kept through later renders. The clock of
  // performance.now doesn't jump when the device's time is changed, so the difference stays
  // meaningful.
  const [shownAt] = useState(() => performance.now());
  const label = currencyLabels[currency];
  // The first obstacle that applies wins: an ended sale, then ownership, then the balance. Someone
  // who owns the product and is short of coins reads that they own it. An order counts as this
  // button's when both sale and currency match, so its neighbour in the other currency is disabled
  // but shows no spinner.
  const { recipient, obstacle, isPaying, isBusy } = useReactive(() => {
    const recipient = offer.recipient;
    const order = openOrder.value;
    // Owning the product stands in the way of buying it for oneself, but not of giving it to a
    // friend.
    const isOwned = sale.value.isProductOwned && !recipient;
    return {
      recipient,
      obstacle: isOver
        ? OVER
        : isOwned
          ? 'You already own this'
          : canAffordWithBalance(currency, price)
            ? null
            : `You don't have enough ${label} for this.`,
      isPaying: order?.sale === sale && order.currency === currency,
      isBusy: order !== null,
    };
  });
  // While this button's own order is open its obstacle is dropped, so a sale that ends or a
  // balance that falls during the payment doesn't put an explanation over the spinner.
  return (
    <ExplainedButton
      obstacle={isPaying ? null : obstacle}
      label={formatCount(price)}
      accessibilityLabel={`${recipient ? 'Gift' : 'Buy'} for ${formatCount(price)} ${label}`}
      variant="solid"
      primary
      block
      iconBuilder={(size) => (
        <IllustrationImage
          illustration={
            currency === CurrencyType.coins ? illustrations.coinsSmall : illustrations.veskbux
          }
          maxHeight={size}
        />
      )}
      loading={isPaying}
      loadingType="circleProgress"
      disabled={isBusy}
      onPress={() => {
        // A tap 599 ms after the button appeared is ignored, and one at 600 ms goes through.
        if (performance.now() - shownAt < UNTIL_SEEN_MS) return;
        void purchaseShopProduct({ sale, currency, recipient }, { confirmGift, onPaid: close });
      }}
    />
  );
}

/**
 * Prices shows this link just for sticker packs that have a price in Veskbux.
 */
const DropRates = () => (
  <Tappable
    role="link"
    aria-label="Learn more about packs"
    onPress={() => void openInAppBrowser(`${siteBaseUrl}/help/drop-rates`)}
    style={styles.link}
  >
    <AppText color="fgMuted">Learn more about packs</AppText>
  </Tappable>
);

const styles = StyleSheet.create({
  column: { gap: space.md },
  link: { alignSelf: 'center', padding: space.sm, marginTop: space.md },
});
