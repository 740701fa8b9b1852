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

const logger = new AppLogger('InventoryShopProductSaleModel');

/** What the features that own packs and draw new items do for this one. They fill it in. */
export interface AcquiredProductHooks {
  ownedPacks(): readonly Ref<UserStickerPack>[];
  addOwnedPack(pack: Ref<UserStickerPack>): void;
  showPackOpening(pack: Ref<UserStickerPack>): Promise<void>;
  showNewItem(item: Ref<ShopProduct>): Promise<void>;
}

export const acquiredProductHooks: AcquiredProductHooks = {
  ownedPacks: () => [],
  addOwnedPack: () => {},
  showPackOpening: async () => {},
  showNewItem: async () => {},
};

/** Shows an item that has just become the user's own. */
export async function openAcquiredItem(item: Ref<ShopProduct>): Promise<void> {
  const model = item.peek();
  if (!(model instanceof StickerPackModel)) return acquiredProductHooks.showNewItem(item);
  const owned = acquiredProductHooks.ownedPacks().find(isSameStickerPack(model));
  if (!owned) throw new Error(`No UserStickerPack found for pack ${model.id}`);
  await acquiredProductHooks.showPackOpening(owned);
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
      acquiredProductHooks.addOwnedPack(pack);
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
