/*
 * Send payments through `spend` and earnings through `changeBalances`, and read balances with
 * `loadBalances`, so that no older answer brings old coins back. One purchase runs at a time for
 * the whole app. Where no answer came, `untilAnswered` asks the site what it did before anything
 * can be pressed again. `applyAcquiredShopProduct` shows a product that was bought, given or
 * claimed, and never fails: by then it is the user's own.
 */

import { trackGiftAction } from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { HttpError, mayHaveWorked, PayloadError } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getPayloadMap } from '@/core/payload';
import { Ref } from '@/core/ref';
import { showSuccessGrowl } from '@/core/successGrowl';
import { lookForLate, untilAnswered } from '@/core/untilAnswered';
import type { InventoryShopProductSaleModel, User } from '@/models';
import { type CurrencyType, currencyLabels } from '@/models/currency';
import { holdUser } from '@/models/currentUser';
import { ShopProductType } from '@/models/shop';
import type { ShopProduct } from '@/models/shopProduct';
import { balanceOf, canAffordWithBalance, loadBalances, spend } from '../account/balances';
import { StickerService } from '../stickers/StickerService';
import { applyAcquiredShopProduct, showAcquiredItem } from './acquiredProducts';
import { type Acquired, watchForProduct } from './watchForProduct';

const logger = new AppLogger('InventoryShopProductSaleModel');

const FAILED =
  'Something went wrong while purchasing this item. Please try again in a few minutes.';
const NOT_PAID = "It looks like you weren't charged. Check your balance before you try again.";
const UNCLEAR =
  "We couldn't tell whether you were charged. Check your balance before you try again.";

export interface Order {
  sale: Ref<InventoryShopProductSaleModel>;
  currency: CurrencyType;
  /** The user who gets it as a gift; null when people buy for themselves. */
  recipient: Ref<User> | null;
}

interface OrderSteps {
  /** Asks before a gift is paid. */
  confirmGift: (recipient: Ref<User>) => Promise<boolean>;
  /** Runs before the product is shown. */
  onPaid: () => void;
}

/** The order that is being paid. There is only one at a time, wherever it was started. */
export const openOrder = new Ref<Order | null>(null);
/** The site didn't answer, and is being asked whether the open order was paid. */
export const isCheckingOrder = new Ref(false);

/** Buys a product, and shows it once it is the user's own. */
export async function purchaseShopProduct(
  order: Order,
  { confirmGift, onPaid }: OrderSteps,
): Promise<void> {
  if (openOrder.peek()) return;
  openOrder.set(order);
  const isSameUser = holdUser();
  let showBought: () => Promise<void>;
  try {
    if (order.recipient && !(await confirmGift(order.recipient))) return;
    showBought = await pay(order, isSameUser);
  } catch (error) {
    logger.severe('Error purchasing product', error, logDataOf(order));
    const message = error instanceof PayloadError ? error.message : FAILED;
    if (isSameUser()) showErrorGrowl(error, { message });
    return;
  } finally {
    openOrder.set(null);
    isCheckingOrder.set(false);
  }
  if (!isSameUser()) return;
  onPaid();
  await showBought();
}

const pricingOf = ({ sale, currency }: Order) =>
  sale
    .peek()
    .pricings.peek()
    .find((pricing) => pricing.peek().currency === currency)
    ?.peek();

const logDataOf = (order: Order) => ({
  currency_type: order.currency,
  typename: order.sale.peek().productType,
  pricing_id: pricingOf(order)?.id ?? null,
  product_id: order.sale.peek().id,
});

/** Resolves, once the order is paid, with what shows the product. */
async function pay(order: Order, isWanted: () => boolean): Promise<() => Promise<void>> {
  const { sale, currency, recipient } = order;
  const pricing = pricingOf(order);
  if (!pricing) throw new Error('No pricing ID found for product');
  if (!canAffordWithBalance(currency, pricing.price)) {
    throw new PayloadError(
      `You don't have enough ${currencyLabels[currency]} to purchase this item.`,
    );
  }
  const userId = recipient?.peek().id;
  if (userId !== undefined) {
    trackGiftAction('send', { currency, saleId: sale.peek().id, userId });
  }
  const before = await lookBefore(order);
  const data: JsonMap = userId === undefined ? {} : { target_resource_id: userId };
  const send = () => apiRequest(apiPath`/web/inventory/shop/purchase/${pricing.id}`, { data });
  const { price } = pricing;
  let payload: JsonMap;
  try {
    payload = await StickerService.instance.change(() => spend(currency, send));
  } catch (error) {
    if (error instanceof HttpError && !mayHaveWorked(error)) throw error;
    isCheckingOrder.set(true);
    const find = () => findOut(order, { ...before, price }, isWanted);
    const hasAnswer = !(error instanceof HttpError);
    // Browsers send again what a closing connection left unanswered: a refusal may be the second
    // answer, to an order that was paid the first time.
    const found = await (hasAnswer ? find() : lookForLate(find)).catch((failure) => {
      throw failure instanceof HttpError ? new PayloadError(UNCLEAR) : failure;
    });
    if (found) return found;
    throw hasAnswer ? error : new PayloadError(NOT_PAID);
  }
  if (!recipient) markOwned(order);
  // An order can also be paid twice and still get a good answer.
  const isDouble = before.balance - balanceOf(currency).peek() > price;
  if (recipient) return async () => tellOfGift(recipient, isDouble);
  const packs = isDouble && isPack(order) ? await findPacks(before, isWanted) : [];
  if (packs.length > 1) return () => showBought(packs);
  const { productType } = sale.peek();
  return () => applyAcquiredShopProduct(productType ?? '', getPayloadMap(payload.product));
}

/** Another device may have paid, too: only what the user has got tells. */
async function findPacks({ findBought }: Before, isWanted: () => boolean) {
  const packs = findBought && untilAnswered(findBought, isWanted).catch(() => null);
  return (await packs) ?? [];
}

function tellOfGift(recipient: Ref<User>, isDouble: boolean): void {
  const name = `@${recipient.peek().username}`;
  if (isDouble)
    showErrorGrowl(null, {
      message: `Your gift to ${name} may have been sent twice because the connection dropped.`,
    });
  else showSuccessGrowl(`Your gift was sent to ${name}`);
}

/** Shows all that came of an order which was answered late, or twice. */
async function showBought(bought: readonly Acquired[]): Promise<void> {
  const message = `You bought ${bought.length} of these because the connection dropped.`;
  if (bought.length > 1) showErrorGrowl(null, { message });
  else showSuccessGrowl('Your purchase went through. It just took a little longer.');
  for (const item of bought) await showAcquiredItem(item);
}

const isPack = ({ sale }: Order) => sale.peek().productType === ShopProductType.stickerPack;

/** Packs can be bought again and again; anything else is owned from now on. */
function markOwned(order: Order): void {
  if (isPack(order)) return;
  order.sale.update((sale) => {
    sale.isProductOwned = true;
    return sale;
  });
}

interface Before {
  balance: number;
  /** Asks whether the product has come; nobody can tell that of a gift. */
  findBought: (() => Promise<readonly Acquired[] | null>) | null;
}

interface OpenQuestion extends Before {
  price: number;
}

/**
 * Notes how things are before the order, so that an order without an answer can be checked
 * afterwards.
 */
async function lookBefore({ sale, currency, recipient }: Order): Promise<Before> {
  const product = sale.peek().product as Ref<ShopProduct>;
  const findBought = recipient ? null : await watchForProduct(product);
  return { balance: balanceOf(currency).peek(), findBought };
}

/** Asks the site what became of an order: gives what shows the product, and null if nothing was paid. */
async function findOut(
  order: Order,
  { price, balance, findBought }: OpenQuestion,
  isWanted: () => boolean,
): Promise<(() => Promise<void>) | null> {
  await untilAnswered(loadBalances, isWanted);
  const { recipient } = order;
  if (recipient) {
    const times = (balance - balanceOf(order.currency).peek()) / price;
    if (!Number.isInteger(times) || times < 0) throw new PayloadError(UNCLEAR);
    return times > 0 ? async () => tellOfGift(recipient, times > 1) : null;
  }
  const bought = findBought && (await untilAnswered(findBought, isWanted));
  return bought && (() => showBought(bought));
}
