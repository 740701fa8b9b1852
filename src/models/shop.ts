import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getPayloadMap } from '@/core/payload';
import { CurrencyType } from './currency';
import {
  type Field,
  fixed,
  flag,
  int,
  many,
  oneOfKind,
  oneOrNull,
  required,
  text,
  timeOrNull,
} from './store/fields';
import { findMember, memberOrNull } from './store/memberOf';
import { record } from './store/record';

const logger = new AppLogger('ShopProductItemHelpers');

/** The kinds of products, by the names that the site has for them. */
export enum ShopProductType {
  avatarFrame = 'Avatar_Frame',
  background = 'Background',
  stickerPack = 'Sticker_Pack',
}

export const shopProductTypeLabels: Record<ShopProductType, string> = {
  [ShopProductType.avatarFrame]: 'Avatar frame',
  [ShopProductType.background]: 'Background',
  [ShopProductType.stickerPack]: 'Sticker pack',
};

const productKinds = {
  [ShopProductType.avatarFrame]: 'AvatarFrameModel',
  [ShopProductType.background]: 'BackgroundModel',
  [ShopProductType.stickerPack]: 'StickerPackModel',
} as const;

const productOfKind = oneOfKind(({ product_type }: JsonMap) => {
  const type = findMember(ShopProductType, product_type);
  return type && productKinds[type];
});

/**
 * The product that is sold or given. It never changes for as long as the offer or the gift is
 * known.
 */
const product: typeof productOfKind = fixed({
  ...productOfKind,
  read: (value, map, model) => {
    const productMap = getPayloadMap(value);
    const { product_type } = map;
    if (Object.keys(productMap).length > 0 && !findMember(ShopProductType, product_type)) {
      logger.warning('Encountered unsupported product type', { product_type });
    }
    return productOfKind.read(productMap, map, model);
  },
});

const productType = required(memberOrNull(ShopProductType));

/** A product on offer. */
export class InventoryShopProductSaleModel extends record(
  { kind: 'InventoryShopProductSaleModel', typeName: 'Inventory_Shop_ProductSale' },
  {
    productType,
    product,
    pricings: many('InventoryShopProductSalePricingModel'),
    startsOn: timeOrNull,
    endsOn: timeOrNull,
    isProductOwned: flag,
  },
) {
  get pricesByCurrency(): Map<CurrencyType, number> {
    const prices = new Map<CurrencyType, number>();
    for (const { value: pricing } of this.pricings.value) {
      if (pricing.currency) prices.set(pricing.currency, pricing.price);
    }
    return prices;
  }
}

export class InventoryShopProductSalePricingModel extends record(
  { kind: 'InventoryShopProductSalePricingModel', typeName: 'Inventory_Shop_ProductSalePricing' },
  { currencyIdentifier: text, price: int },
) {
  /** Null for one that the app doesn't know, in which nothing can be paid. */
  get currency(): CurrencyType | null {
    return findMember(CurrencyType, this.currencyIdentifier);
  }
}

/** Some offers under a title of their own. */
export class InventoryShopSectionModel extends record(
  { kind: 'InventoryShopSectionModel', typeName: 'Inventory_Shop_Section' },
  {
    title: text,
    description: text,
    sort: int,
    itemList: oneOrNull('InventoryShopSectionItemListModel'),
  },
) {}

const saleIds: Field<number[]> = {
  accepts: () => true,
  read: (value) => (Array.isArray(value) ? value.filter(Number.isInteger) : []),
  empty: () => [],
};

export class InventoryShopSectionItemListModel extends record(
  { kind: 'InventoryShopSectionItemListModel', typeName: 'Inventory_Shop_Section_ItemList' },
  { saleIds },
) {}

/** Anything but a text says nothing, and keeps nobody from the gift. */
const wish: Field<string> = {
  accepts: () => true,
  read: (value) => (typeof value === 'string' ? value : ''),
  empty: () => '',
};

/** A product that one user bought for another. */
export class InventoryShopGiftModel extends record(
  { kind: 'InventoryShopGiftModel', typeName: 'Inventory_Shop_Gift' },
  {
    fromUser: oneOrNull('User'),
    toUser: oneOrNull('User'),
    productType,
    product,
    /** The giver's message. */
    message: wish,
    canAccept: flag,
    addedOn: timeOrNull,
  },
) {}
