import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import { showSuccessGrowl } from '@/core/successGrowl';
import { BackgroundModel, Collectible, UserAvatarFrame, UserStickerPack } from '@/models';
import type { ShopProduct } from '@/models/shopProduct';
import { openStickerPack } from '../stickers/packHooks';
import { StickerService } from '../stickers/StickerService';
import { showNewItem } from './shopHooks';

const logger = new AppLogger('InventoryShopProductSaleModel');

/**
 * Takes in a product that was bought, given or claimed, and shows it. `typeName` is the site's name
 * for what `map` holds: the product, or the user's copy of it. Never fails: the product is the
 * user's own by now, whatever becomes of showing it.
 */
export async function applyAcquiredShopProduct(typeName: string, map: JsonMap): Promise<void> {
  try {
    if (Object.keys(map).length === 0) throw new Error('Product returned from backend is empty');
    const acquired = registerProduct(typeName, map);
    if (!acquired) throw new Error('No product model found');
    await showAcquiredItem(acquired);
  } catch (error) {
    logger.severe('Failed to show an acquired product.', error, { typeName });
    StickerService.instance.loadOwned().catch(() => {});
    tellOfAcquired();
  }
}

/** Tells the user of a new item that can't be shown. */
export const tellOfAcquired = () =>
  showSuccessGrowl("It's yours! You'll find it with your other items.");

/** Shows something that has just become the user's own: a pack of theirs, or any other product. */
export async function showAcquiredItem(
  acquired: Ref<UserStickerPack> | Ref<ShopProduct>,
): Promise<void> {
  const model = acquired.peek();
  if (model instanceof UserStickerPack) {
    await openStickerPack(acquired as Ref<UserStickerPack>);
    Collectible.markUnlocked(model.stickerPack.peek());
  } else {
    await showNewItem(acquired as Ref<ShopProduct>);
    Collectible.markUnlocked(model);
  }
}

function registerProduct(
  typeName: string,
  map: JsonMap,
): Ref<UserStickerPack> | Ref<ShopProduct> | null {
  switch (typeName) {
    case 'User_StickerPack':
    case 'Sticker_Pack': {
      const pack = UserStickerPack.register(map);
      StickerService.instance.addPack(pack);
      return pack;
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
