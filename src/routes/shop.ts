/*
 * Declares the shop, purchase and gift recipient pages with the functions that open them. The shop
 * alone can be written to an address and read back, with the user reduced to an id.
 */
import type { ShopOpenLocation } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { StoreModel, User } from '@/models';
import { type AddressArgs, defineRoute } from './defineRoute';
import { pushRoute } from './pushRoute';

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
  // The address doesn't hold the location, which the arguments require, so a fixed one is filled
  // in. A shop opened with a user ref comes back with `userId` alone.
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

/**
 * Closes with the user that was picked, or with undefined when none was.
 */
export const giftRecipientRoute = defineRoute<{ gift: unknown }, Ref<User>>(
  'content-shop/gift-recipient',
);
export const openGiftRecipientPage = (gift: unknown) => pushRoute(giftRecipientRoute, { gift });
