/*
 * Sums up an item's acquisitions in two independent flags, both false for an empty list.
 */
import type { AcquisitionModel } from '@/models';

type Way = Pick<
  AcquisitionModel,
  'saleId' | 'stickerPackId' | 'stickerPackIsPremium' | 'stickerPackIsChargeReward'
>;

/** Whether an item can be bought, and whether a charged sticker brings it. */
export function waysToGet(ways: readonly Way[]) {
  const packs = ways.filter(({ stickerPackId }) => stickerPackId !== null);
  // Just a pack that is known as a charge reward and not known as premium is off sale; null in
  // both fields therefore counts as sold.
  const isSold = ({ stickerPackIsPremium, stickerPackIsChargeReward }: Way) =>
    stickerPackIsPremium === true || stickerPackIsChargeReward !== true;
  return {
    isInShop: ways.some(({ saleId }) => saleId !== null) || packs.some(isSold),
    isChargeReward: packs.some(
      ({ stickerPackIsChargeReward }) => stickerPackIsChargeReward === true,
    ),
  };
}
