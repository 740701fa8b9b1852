import type { Ref } from '@/core/ref';
import { StickerPackModel, type UserStickerPack } from '@/models';
import { kindAndId, type ShopProduct } from '@/models/shopProduct';
import { isSameStickerPack } from '@/models/userPossessions';
import { StickerService } from '../stickers/StickerService';
import { fetchProduct } from './fetchProduct';

export type Acquired = Ref<UserStickerPack> | Ref<ShopProduct>;

/**
 * Called before a request that may give the user a product. The result asks the site, later on, for
 * what the user has got of it since then (null for nothing): the answer to the request can get
 * lost, or wrongly refuse.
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
