import { trackGiftAction } from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { defineHook } from '@/core/hook';
import { checkPayloadSuccess, getPayloadMap } from '@/core/payload';
import { type Ref, removeWhere } from '@/core/ref';
import type { InventoryShopGiftModel } from '@/models';
import { AccountService } from '../account/AccountService';
import { applyAcquiredShopProduct } from './acquiredProducts';

type Gift = Ref<InventoryShopGiftModel>;
export type GiftAnswer = 'accept' | 'reject';

/** Asks the user what to do with a gift. Null for no answer. */
export const askAboutGift = defineHook<(gift: Gift) => Promise<GiftAnswer | null>>('askAboutGift');

/** Shows a gift, and tells the site whether the user takes it. */
export async function respondToGift(gift: Gift): Promise<void> {
  const { id: giftId, product } = gift.peek();
  if (!product.peek()) {
    showErrorGrowl(null, { message: 'Uh oh, something went wrong. Please try again later.' });
    return;
  }
  trackGiftAction('view', { giftId });
  const answer = await askAboutGift(gift);
  trackGiftAction(answer ?? 'ignore', { giftId });
  try {
    if (answer === 'accept') await acceptGift(gift);
    if (answer === 'reject') await declineGift(gift);
  } catch (error) {
    showErrorGrowl(error);
  }
}

async function acceptGift(gift: Gift): Promise<void> {
  const { id, productType } = gift.peek();
  const payload = await apiRequest(apiPath`/web/inventory/gift/accept/${id}`, { data: {} });
  checkPayloadSuccess(payload);
  await applyAcquiredShopProduct(productType ?? '', getPayloadMap(payload.product), () =>
    removePendingGift(gift),
  );
}

async function declineGift(gift: Gift): Promise<void> {
  const { id } = gift.peek();
  checkPayloadSuccess(await apiRequest(apiPath`/web/inventory/gift/decline/${id}`, { data: {} }));
  removePendingGift(gift);
}

export function removePendingGift(gift: Gift): void {
  const { id } = gift.peek();
  removeWhere(AccountService.instance.pendingGifts, (pending) => pending.gift.peek().id === id);
}
