import { AvatarFrameModel } from './avatarFrame';
import { BackgroundModel } from './background';
import { AcquisitionMethod, type Collectible } from './collectible';
import { ShopProductType } from './shop';
import { StickerPackModel } from './stickerPack';
import { findMember } from './store/memberOf';
import { findRef } from './store/modelService';

export type ShopProduct = AvatarFrameModel | BackgroundModel | StickerPackModel;

export interface ShopProductId {
  kind: ShopProductType;
  id: number;
}

/** How a product is shown where only its kind and id are known for sure. */
export interface ShopProductDisplay extends ShopProductId {
  imageUrl: string | null;
  name: string | null;
  /** How far a frame reaches beyond the avatar. */
  scale: number | null;
}

export function kindAndId(product: ShopProduct): ShopProductId {
  return { kind: product.typeName as ShopProductType, id: product.id };
}

/** The product of the shop that brings an item of a collection. Stickers are only sold in packs. */
export function shopTarget({ type, textId, acquisitions }: Collectible): ShopProductId | null {
  const kind = findMember(ShopProductType, type);
  const id = Number(textId.split(':').at(-1));
  const isSold = acquisitions.value.some(
    ({ value }) => value.method === AcquisitionMethod.shopPurchase,
  );
  return kind && id && isSold ? { kind, id } : null;
}

/** @public */
export function resolveShopProductDisplay({ kind, id }: ShopProductId): ShopProductDisplay {
  return { kind, id, imageUrl: null, name: null, scale: null, ...displayOf(kind, id) };
}

function displayOf(kind: ShopProductType, id: number): Partial<ShopProductDisplay> | undefined {
  switch (kind) {
    case ShopProductType.avatarFrame: {
      const frame = findRef(AvatarFrameModel, id)?.value;
      return frame && { ...frame.toFrameData(), name: frame.name };
    }
    case ShopProductType.background: {
      const background = findRef(BackgroundModel, id)?.value;
      return (
        background && {
          imageUrl: background.mediaItem.value.mediaserverUrl,
          name: background.name,
        }
      );
    }
    case ShopProductType.stickerPack: {
      const pack = findRef(StickerPackModel, id)?.value;
      return pack && { imageUrl: pack.mediaItem.value?.mediaserverUrl ?? '', name: pack.name };
    }
  }
}
