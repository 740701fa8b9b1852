import type { ShopOpenLocation } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { InventoryShopProductSaleModel, StoreModel, User } from '@/models';
import { type AddressArgs, defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';

export interface ShopTarget {
  location: ShopOpenLocation;
  user?: Ref<User>;
  userId?: number;
  username?: string;
}
/** The site's own shop, or a creator's. */
export const contentShopRoute = defineRoute<ShopTarget>('content-shop', {
  toAddress: ({ user, userId, username }) => ({
    user: (user?.peek().id ?? userId)?.toString(),
    username,
  }),
  fromAddress: ({ user, username }: AddressArgs) => ({
    location: 'shell-route',
    userId: user === undefined ? undefined : Number(user),
    username,
  }),
});
export const openContentShopPage = (
  location: ShopOpenLocation,
  target: Omit<ShopTarget, 'location'> = {},
) => pushRoute(contentShopRoute, { location, ...target });

export const shopPurchaseRoute = defineRoute<{ product: Ref<StoreModel> }>('content-shop/purchase');
export const openContentShopPurchasePage = (product: Ref<StoreModel>) =>
  pushRoute(shopPurchaseRoute, { product });

interface GiftRecipientArgs {
  sale: Ref<InventoryShopProductSaleModel>;
  /** Holds whom the user chooses. */
  recipient: Ref<Ref<User> | null>;
}
export const giftRecipientRoute = defineRoute<GiftRecipientArgs>('content-shop/gift-recipient');
export const openGiftRecipientPage = (args: GiftRecipientArgs) =>
  pushRoute(giftRecipientRoute, args);
