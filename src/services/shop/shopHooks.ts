import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { InventoryShopGiftModel } from '@/models';
import type { ShopProduct } from '@/models/shopProduct';

export type GiftAnswer = 'accept' | 'reject';

/** Asks the user what to do with a gift. Null for no answer. */
export const askAboutGift =
  defineHook<(gift: Ref<InventoryShopGiftModel>) => Promise<GiftAnswer | null>>('askAboutGift');

/** Celebrates an item that is new to the user; resolves when that is over. */
export const showNewItem = defineHook<(item: Ref<ShopProduct>) => Promise<void>>('showNewItem');
