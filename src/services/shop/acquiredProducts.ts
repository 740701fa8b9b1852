import { defineHook } from '@/core/hook';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import {
  BackgroundModel,
  Collectible,
  StickerPackModel,
  UserAvatarFrame,
  UserStickerPack,
} from '@/models';
import type { ShopProduct } from '@/models/shopProduct';
import { isSameStickerPack } from '@/models/userPossessions';
import { addOwnedPack, openStickerPack, ownedPacks } from '../stickers/packHooks';

const logger = new AppLogger('InventoryShopProductSaleModel');

/** Celebrates an item that is new to the user. */
export const showNewItem = defineHook<(item: Ref<ShopProduct>) => Promise<void>>('showNewItem');

/** Shows an item that has just become the user's own. */
export async function openAcquiredItem(item: Ref<ShopProduct>): Promise<void> {
  const model = item.peek();
  if (!(model instanceof StickerPackModel)) return showNewItem(item);
  const owned = (await ownedPacks()).find(isSameStickerPack(model));
  if (!owned) throw new Error(`No UserStickerPack found for pack ${model.id}`);
  await openStickerPack(owned);
}

/**
 * Takes in a product that was bought, given or claimed, and shows it. `typeName` is the site's name
 * for what `map` holds: the product, or the user's copy of it.
 */
export async function applyAcquiredShopProduct(
  typeName: string,
  map: JsonMap,
  onAcquired: () => void,
): Promise<void> {
  if (Object.keys(map).length === 0) throw new Error('Product returned from backend is empty');
  onAcquired();
  const item = registerProduct(typeName, map);
  if (!item) {
    const reason = new Error('No product model found');
    logger.severe('No product model found after purchasing product', reason, { typeName });
    return;
  }
  await openAcquiredItem(item);
  Collectible.markUnlocked(item.peek());
}

function registerProduct(typeName: string, map: JsonMap): Ref<ShopProduct> | null {
  switch (typeName) {
    case 'User_StickerPack':
    case 'Sticker_Pack': {
      const pack = UserStickerPack.register(map);
      void addOwnedPack(pack);
      return pack.peek().stickerPack as Ref<ShopProduct>;
    }
    case 'User_AvatarFrame':
    case 'Avatar_Frame':
      return UserAvatarFrame.register(map).peek().avatarFrame as Ref<ShopProduct>;
    case 'Background':
      return BackgroundModel.register(map) as Ref<ShopProduct>;
    default:
      return null;
  }
}
