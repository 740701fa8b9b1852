/*
 * Fetches one product in a single request, together with the ways to get it, what a pack contains
 * and who owns the shop. Each part of the answer is registered as a model, and callers get refs to
 * them.
 */
import { apiPath, apiRequest } from '@/core/api';
import { getPayloadList, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import {
  AcquisitionModel,
  AvatarFrameModel,
  BackgroundModel,
  type InventoryShopProductSaleModel,
  StickerModel,
  StickerPackModel,
  User,
} from '@/models';
import { ShopProductType } from '@/models/shop';
import type { ShopProduct, ShopProductId } from '@/models/shopProduct';
import { presentRef } from '@/models/store/asRefOf';

type Registered = Ref<ShopProduct> | null;

/** All that the site tells about a product. */
export interface ProductDetails {
  /**
   * Null when the answer holds no usable resource, even though the request itself worked.
   */
  product: Ref<ShopProduct> | null;
  acquisitions: readonly Ref<AcquisitionModel>[];
  sale: Ref<InventoryShopProductSaleModel> | null;
  /** The stickers that a pack can give. */
  contents: readonly Ref<StickerModel>[];
  /** The creator whose shop sells it; null for the site's own. */
  owner: Ref<User> | null;
}

/**
 * The `Record` type makes the compiler demand an entry for each `ShopProductType`, so a new kind
 * can't be forgotten here.
 */
const registerers: Record<ShopProductType, (value: unknown) => Ref<ShopProduct> | null> = {
  [ShopProductType.avatarFrame]: (value) => AvatarFrameModel.registerNullable(value) as Registered,
  [ShopProductType.background]: (value) => BackgroundModel.registerNullable(value) as Registered,
  [ShopProductType.stickerPack]: (value) => StickerPackModel.registerNullable(value) as Registered,
};

export async function fetchProduct({ kind, id }: ShopProductId): Promise<ProductDetails> {
  const payload = await apiRequest(apiPath`/mobile/shop-product/${kind}/${id}`, {
    data: {
      _fields: {
        resource: true,
        acquisitionMethods: { primaryOnly: true },
        packContents: true,
        owner: true,
      },
    },
  });
  const acquisitions = AcquisitionModel.registerList(
    getPayloadList(payload.acquisitionMethods, payloadTypes.map),
  ).peek();
  // A way without a sale leaves a null in this list, and the first real sale wins: null, A, B
  // gives A. With nothing but nulls, `sale` is null.
  const sales = acquisitions.map((way) => presentRef(way.peek().sale));
  return {
    product: registerers[kind](payload.resource),
    acquisitions,
    sale: sales.find((sale) => sale !== null) ?? null,
    contents: StickerModel.registerList(
      getPayloadList(payload.packContents, payloadTypes.map),
    ).peek(),
    owner: User.registerNullable(payload.owner),
  };
}
