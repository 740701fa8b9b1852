import { trackGiftAction } from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { HttpError, isNotFound, mayHaveWorked } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { checkPayloadSuccess, getPayloadList, getPayloadMap, payloadTypes } from '@/core/payload';
import { type Ref, removeWhere } from '@/core/ref';
import { SteadyReads } from '@/core/steadyReads';
import { untilAnswered } from '@/core/untilAnswered';
import { InventoryShopGiftModel } from '@/models';
import { holdUser } from '@/models/currentUser';
import type { ShopProduct } from '@/models/shopProduct';
import { presentRef } from '@/models/store/asRefOf';
import { AccountService, type PendingGift } from '../account/AccountService';
import { StickerService } from '../stickers/StickerService';
import { applyAcquiredShopProduct, tellOfAcquired } from './acquiredProducts';
import { askAboutGift, type GiftAnswer } from './shopHooks';
import { watchForProduct } from './watchForProduct';

type Gift = Ref<InventoryShopGiftModel>;

const reads = new SteadyReads();
/** The gifts that the user is being asked about, or whose answer is on its way. */
const inHand = new Set<number>();

/** Reads the gifts that wait for an answer. */
export async function loadGifts(): Promise<void> {
  const isSameUser = holdUser();
  const { gifts } = await reads.read(() => apiRequest('/web/inventory/gift/received'));
  if (!isSameUser()) return;
  const received = InventoryShopGiftModel.registerList(getPayloadList(gifts, payloadTypes.map));
  AccountService.instance.pendingGifts.set(
    received.peek().flatMap((gift): PendingGift[] => {
      const product = presentRef(gift.peek().product);
      return product ? [{ gift, product }] : [];
    }),
  );
}

/** Shows a gift, and tells the site whether the user takes it. */
export async function respondToGift(gift: Gift): Promise<void> {
  const { id: giftId, product } = gift.peek();
  if (!product.peek()) {
    showErrorGrowl(null, { message: 'Uh oh, something went wrong. Please try again later.' });
    return;
  }
  if (inHand.has(giftId)) return;
  inHand.add(giftId);
  try {
    trackGiftAction('view', { giftId });
    const answer = await askAboutGift(gift);
    trackGiftAction(answer ?? 'ignore', { giftId });
    if (answer) await give(answer, gift);
  } catch (error) {
    showErrorGrowl(error);
  } finally {
    inHand.delete(giftId);
  }
}

async function give(answer: GiftAnswer, gift: Gift): Promise<void> {
  const isSameUser = holdUser();
  const payload = await send(answer, gift, isSameUser);
  if (!isSameUser()) return;
  removePendingGift(gift);
  if (answer === 'reject') return;
  if (payload) {
    await applyAcquiredShopProduct(gift.peek().productType ?? '', getPayloadMap(payload.product));
  } else {
    StickerService.instance.loadOwned().catch(() => {});
    tellOfAcquired();
  }
}

const paths: Record<GiftAnswer, (id: number) => ReturnType<typeof apiPath>> = {
  accept: (id) => apiPath`/web/inventory/gift/accept/${id}`,
  reject: (id) => apiPath`/web/inventory/gift/decline/${id}`,
};

/** Resolves with nothing where the site did as it was told, but its answer got lost. */
async function send(
  answer: GiftAnswer,
  gift: Gift,
  isWanted: () => boolean,
): Promise<JsonMap | null> {
  const { id, product } = gift.peek();
  const findTaken = answer === 'accept' ? await watchForProduct(product as Ref<ShopProduct>) : null;
  const ask = () => apiRequest(paths[answer](id), { data: {} });
  try {
    const payload = await reads.change(() => StickerService.instance.change(ask));
    checkPayloadSuccess(payload);
    return payload;
  } catch (error) {
    const isRefused = !(error instanceof HttpError) || isNotFound(error);
    if (!isRefused && !mayHaveWorked(error)) throw error;
    await untilAnswered(loadGifts, isWanted);
    if (isPending(id)) throw error;
    removePendingGift(gift);
    // The site also refuses a browser that asked twice, and a gift that was answered on another
    // device, perhaps in the other way.
    if (isRefused && findTaken && !(await untilAnswered(findTaken, isWanted))) throw error;
    return null;
  }
}

const isPending = (id: number) =>
  AccountService.instance.pendingGifts.value.some(({ gift }) => gift.peek().id === id);

/** Whether it still waits for an answer: the notification of a gift stays. A tracked read. */
export const waitsForAnswer = (gift: Gift): boolean =>
  gift.value.canAccept || isPending(gift.value.id);

function removePendingGift(gift: Gift): void {
  const { id } = gift.peek();
  removeWhere(AccountService.instance.pendingGifts, (pending) => pending.gift.peek().id === id);
  gift.update((held) => {
    held.canAccept = false;
    return held;
  });
}
