/*
 * Declares the routes of the sticker, collection and creator pages, each with an opener that
 * pushes it. Pages without parameters share one empty address form, a collection is addressed by
 * its user's id, and an item page gets live objects that no address describes.
 */
import type { Ref } from '@/core/ref';
import type { Collectible, User } from '@/models';
import { type AddressArgs, defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import type { VeskydexCollectionController } from '@/services/collection/VeskydexCollectionController';

/**
 * These pages take no parameters, so an empty address says all there is to say about them.
 */
const reloadable = { toAddress: () => ({}) };

export const backpackRoute = defineRoute('backpack', reloadable);
export const openBackpackPage = () => pushRoute(backpackRoute);

export const veskydexRoute = defineRoute('veskydex', reloadable);
export const openVeskydexPage = () => pushRoute(veskydexRoute);

export interface CollectionTarget {
  userId?: number;
  user?: Ref<User>;
}
export const veskydexCollectionRoute = defineRoute<CollectionTarget>('veskydex/collection', {
  // Here `userId` wins over the ref, the other way round than in the shop's route; `??` lets an id
  // of 0 count as given.
  toAddress: ({ userId, user }) => ({ user: (userId ?? user?.peek().id)?.toString() }),
  fromAddress: ({ user }: AddressArgs) => ({ userId: Number(user) }),
});
export const openVeskydexCollectionPage = (target: CollectionTarget) =>
  pushRoute(veskydexCollectionRoute, target);

export interface CollectibleTarget {
  collectible: Ref<Collectible>;
  /** The collection that the item belongs to, which knows its packs. */
  collection: VeskydexCollectionController;
}
/**
 * Without `toAddress` and `fromAddress`: the collection's controller can't be rebuilt from text,
 * so callers must hand it over.
 */
export const veskydexItemRoute = defineRoute<CollectibleTarget>('veskydex/item');
export const openVeskydexItemPage = (args: CollectibleTarget) => pushRoute(veskydexItemRoute, args);

export const creatorDashboardRoute = defineRoute('creator/dashboard', reloadable);
export const openCreatorDashboardPage = () => pushRoute(creatorDashboardRoute);

export const creatorSupportersRoute = defineRoute('creator/supporters', reloadable);
export const openCreatorSupportersPage = () => pushRoute(creatorSupportersRoute);
