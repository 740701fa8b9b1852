import type { Ref } from '@/core/ref';
import { StickerPackModel, type UserStickerPack } from '@/models';
import { kindAndId, type ShopProduct } from '@/models/shopProduct';
import { isSameStickerPack } from '@/models/userPossessions';
import { StickerService } from '../stickers/StickerService';
import { fetchProduct } from './fetchProduct';

export type Acquired = Ref<UserStickerPack> | Ref<ShopProduct>;

/**
 * For what the site may have given although its answer says otherwise, or never came: resolves with
 * what asks the site for all of a product that has become the user's own since then, null for none.
 */
export async function watchForProduct(
  product: Ref<ShopProduct>,
): Promise<() => Promise<readonly Acquired[] | null>> {
  const model = product.peek();
  if (!(model instanceof StickerPackModel)) {
    return async () => ((await isOwned(model)) ? [product] : null);
  }
  const stickers = StickerService.instance;
  if (!stickers.hasLoadedOwned.peek()) await stickers.loadOwned();
  const known = new Set(stickers.userPacks.peek().map((pack) => pack.peek().id));
  const isSame = isSameStickerPack(model);
  return async () => {
    await stickers.loadOwned();
    const packs = stickers.userPacks.peek();
    const added = packs.filter((pack) => !known.has(pack.peek().id) && isSame(pack));
    return added.length > 0 ? added : null;
  };
}

export const isOwned = async (product: ShopProduct): Promise<boolean> =>
  (await fetchProduct(kindAndId(product))).sale?.peek().isProductOwned ?? false;
