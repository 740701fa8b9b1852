/*
 * Ties each shop page's parameters to a route and an opener that pushes it. Where a route has
 * `toAddress` and `fromAddress`, the first flattens the parameters to strings and the second
 * rebuilds them from an address. The gift recipient route works on live refs and declares neither.
 */
import type { ShopOpenLocation } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { InventoryShopProductSaleModel, User } from '@/models';
import { ShopProductType } from '@/models/shop';
import type { ShopProductId } from '@/models/shopProduct';
import { findMember } from '@/models/store/memberOf';
import { type AddressArgs, defineRoute, idInAddress } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';

export interface ShopTarget {
  location: ShopOpenLocation;
  user?: Ref<User>;
  userId?: number;
  username?: string;
}
/** The site's own shop, or a creator's. */
export const contentShopRoute = defineRoute<ShopTarget>('content-shop', {
  // A given ref wins over `userId`, and the id is written as text: `userId: 42` gives `user:
  // '42'`. With neither, `user` stays undefined.
  toAddress: ({ user, userId, username }) => ({
    user: (user?.peek().id ?? userId)?.toString(),
    username,
  }),
  // The address carries no location, so a target rebuilt from one counts as opened by
  // 'shell-route', and it has the user's id but no ref.
  fromAddress: ({ user, username }: AddressArgs) => ({
    location: 'shell-route',
    userId: idInAddress(user),
    username,
  }),
});
export const openContentShopPage = (
  location: ShopOpenLocation,
  target: Omit<ShopTarget, 'location'> = {},
) => pushRoute(contentShopRoute, { location, ...target });

export const shopPurchaseRoute = defineRoute<ShopProductId>('content-shop/purchase', {
  toAddress: ({ kind, id }) => ({ kind, id: `${id}` }),
  fromAddress: ({ kind, id }: AddressArgs) => {
    const type = findMember(ShopProductType, kind);
    const product = idInAddress(id);
    // Both parts must be truthy: a kind that isn't found, or an id of 0, gives null instead of
    // half a product.
    return type && product ? { kind: type, id: product } : null;
  },
});
export const openContentShopPurchasePage = (product: ShopProductId) =>
  pushRoute(shopPurchaseRoute, product);

interface GiftRecipientArgs {
  sale: Ref<InventoryShopProductSaleModel>;
  /** The user that was chosen. */
  recipient: Ref<Ref<User> | null>;
}
export const giftRecipientRoute = defineRoute<GiftRecipientArgs>('content-shop/gift-recipient');
export const openGiftRecipientPage = (args: GiftRecipientArgs) =>
  pushRoute(giftRecipientRoute, args);
