/*
 * Defines the routes for a realm, its posts and a page for choosing realms, each with its opener.
 * Realms are addressed by path, not by id.
 */
import type { Ref } from '@/core/ref';
import type { Realm } from '@/models';
import { defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import type { FeedController } from '@/services/feeds/FeedController';
import { addressOfFeed } from './posts';

export interface RealmTarget {
  realm?: Ref<Realm>;
  path?: string;
}
export const realmRoute = defineRoute<RealmTarget>('realm', {
  paths: ['/realm/{path}'],
  // A path in the target goes before that of the loaded realm. An empty or missing path is refused
  // on reading, as nothing else identifies the realm.
  toAddress: ({ realm, path }) => ({ path: path ?? realm?.peek().path }),
  fromAddress: ({ path }) => (path ? { path } : null),
});
export const openRealmPage = (target: RealmTarget) => pushRoute(realmRoute, target);

interface RealmPostsArgs {
  realm: Ref<Realm>;
  feed: FeedController;
}
export const realmPostsRoute = defineRoute<RealmPostsArgs>('realm/posts', {
  ...addressOfFeed,
  allowSnapshot: false,
});
export const openRealmPostsPage = (args: RealmPostsArgs) => pushRoute(realmPostsRoute, args);

interface RealmSelectorArgs {
  max: number;
  selected: readonly Ref<Realm>[];
  /**
   * The choice comes back through this callback, since the route declares no result.
   */
  onSelect: (realms: Ref<Realm>[]) => void;
}
export const realmSelectorRoute = defineRoute<RealmSelectorArgs>('do-realm-selector');
export const openRealmSelectorPage = (args: RealmSelectorArgs) =>
  pushRoute(realmSelectorRoute, args);
