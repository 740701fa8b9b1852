import {
  type RealmFollowSource,
  trackGameFollow,
  trackRealmFollow,
  trackUserFollow,
  type UserFollowLocation,
} from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { changeOptimistically } from '@/core/optimisticChange';
import { checkPayloadSuccess } from '@/core/payload';
import { EventEmitter } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import type { Game, Realm, User } from '@/models';
import { loadGameForRoute } from '@/services/games/loadGameForRoute';
import { fetchUser } from '@/services/profiles/fetchUser';
import { fetchRealmByPath } from '@/services/realms/OpenRealm';

/** Hears whenever a user, a game, or a realm is followed, once the site has confirmed it. */
export const newlyFollowed = new EventEmitter<void>();

export interface RealmFollowChange {
  realm: Ref<Realm>;
  /** The site did not take the change, and all is as it was. */
  isUndone: boolean;
}
/** Hears of a realm each time that following it has changed, also back. */
export const realmFollowChanged = new EventEmitter<RealmFollowChange>();

interface Followed {
  isFollowing: boolean;
  followerCount: number;
}

const showFollowing = <T extends Followed>(ref: Ref<T>, following: boolean) =>
  ref.update((it) => {
    it.followerCount += following ? 1 : -1;
    it.isFollowing = following;
    return it;
  });

interface FollowChange {
  follow: boolean;
  send: () => Promise<unknown>;
  reread: () => Promise<unknown>;
  track: (event: { follow: boolean; failed: boolean }) => void;
  /** Runs each time that the shown state has changed. */
  onShown?: (following: boolean) => void;
}

/** Shows the change at once; a failure brings back what the site last confirmed, and is thrown. */
async function changeFollowing<T extends Followed>(
  followed: Ref<T>,
  { follow, send, reread, track, onShown }: FollowChange,
): Promise<void> {
  try {
    await changeOptimistically(followed.peek(), 'follow', {
      read: () => followed.peek().isFollowing,
      to: follow,
      show: (following) => {
        showFollowing(followed, following);
        onShown?.(following);
      },
      send: async () => {
        await send();
        return follow;
      },
      reread,
    });
  } catch (error) {
    track({ follow, failed: true });
    throw error;
  }
  track({ follow, failed: false });
  if (follow) newlyFollowed.emit();
}

export async function setUserFollowed(
  user: Ref<User>,
  follow: boolean,
  location: UserFollowLocation,
): Promise<void> {
  const { id, isFollowing } = user.peek();
  if (isFollowing === follow) return;
  const path = follow ? apiPath`/web/profile/follow/${id}` : apiPath`/web/profile/unfollow/${id}`;
  await changeFollowing(user, {
    follow,
    send: async () => {
      const payload = await apiRequest(path, { data: { timestamp: Date.now() } });
      if (follow) checkPayloadSuccess(payload);
    },
    reread: () => fetchUser({ id }),
    track: (event) => trackUserFollow({ ...event, location }),
  });
}

export const followUser = (user: Ref<User>, location: UserFollowLocation) =>
  setUserFollowed(user, true, location);
export const unfollowUser = (user: Ref<User>, location: UserFollowLocation) =>
  setUserFollowed(user, false, location);

/** Followers of a game see its new posts. */
export async function setGameFollowed(game: Ref<Game>, follow: boolean): Promise<void> {
  const { id, isFollowing } = game.peek();
  if (isFollowing === follow) return;
  const timestamp = Date.now();
  await changeFollowing(game, {
    follow,
    send: async () => {
      if (!follow) {
        await apiRequest(apiPath`/web/library/games/remove/followed/${id}`, {
          data: { timestamp },
        });
        return;
      }
      const data = { game_id: id, timestamp };
      checkPayloadSuccess(await apiRequest('/web/library/games/add/followed', { data }));
    },
    reread: () => loadGameForRoute(id),
    track: trackGameFollow,
  });
}

export async function toggleRealmFollow(realm: Ref<Realm>, source: RealmFollowSource) {
  const { id, path, isFollowing } = realm.peek();
  const follow = !isFollowing;
  const address = follow
    ? apiPath`/web/realms/follow/${path}`
    : apiPath`/web/realms/unfollow/${path}`;
  await changeFollowing(realm, {
    follow,
    send: async () => checkPayloadSuccess(await apiRequest(address, { data: {} })),
    reread: async () => {
      const before = realm.peek().isFollowing;
      await fetchRealmByPath(path);
      // Lists have put it back by then.
      if (realm.peek().isFollowing !== before) realmFollowChanged.emit({ realm, isUndone: false });
    },
    track: (event) => trackRealmFollow({ ...event, realmId: id, source }),
    onShown: (following) => realmFollowChanged.emit({ realm, isUndone: following !== follow }),
  });
}
