import {
  type RealmFollowSource,
  trackRealmFollow,
  trackUserFollow,
  type UserFollowLocation,
} from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { changeOptimistically } from '@/core/optimisticChange';
import { checkPayloadSuccess } from '@/core/payload';
import { EventEmitter } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import type { Realm, User } from '@/models';

/** Hears of everybody who was followed, once the site has confirmed it. */
export const userFollowed = new EventEmitter<Ref<User>>();

/** Hears of a realm each time that following it has changed, also back. */
export const realmFollowChanged = new EventEmitter<Ref<Realm>>();

interface Followed {
  isFollowing: boolean;
  followerCount: number;
}

const showFollowing =
  <T extends Followed>(ref: Ref<T>) =>
  (following: boolean) =>
    ref.update((it) => {
      it.followerCount += following ? 1 : -1;
      it.isFollowing = following;
      return it;
    });

/** Follows or unfollows; a failure brings back what the site last confirmed, and is thrown. */
export async function setUserFollowed(
  user: Ref<User>,
  follow: boolean,
  location: UserFollowLocation,
): Promise<void> {
  const { id, isFollowing } = user.peek();
  if (isFollowing === follow) return;
  const path = follow ? apiPath`/web/profile/follow/${id}` : apiPath`/web/profile/unfollow/${id}`;
  try {
    await changeOptimistically(user, 'follow', {
      from: isFollowing,
      to: follow,
      show: showFollowing(user),
      send: async () => {
        const payload = await apiRequest(path, { data: { timestamp: Date.now() } });
        if (follow) checkPayloadSuccess(payload);
        return follow;
      },
    });
  } catch (error) {
    trackUserFollow({ follow, failed: true, location });
    throw error;
  }
  trackUserFollow({ follow, failed: false, location });
  if (follow) userFollowed.emit(user);
}

export const followUser = (user: Ref<User>, location: UserFollowLocation) =>
  setUserFollowed(user, true, location);
export const unfollowUser = (user: Ref<User>, location: UserFollowLocation) =>
  setUserFollowed(user, false, location);

export async function toggleRealmFollow(realm: Ref<Realm>, source: RealmFollowSource) {
  const { id, path, isFollowing } = realm.peek();
  const follow = !isFollowing;
  const address = follow
    ? apiPath`/web/realms/follow/${path}`
    : apiPath`/web/realms/unfollow/${path}`;
  try {
    await changeOptimistically(realm, 'follow', {
      from: isFollowing,
      to: follow,
      show: (following) => {
        showFollowing(realm)(following);
        realmFollowChanged.emit(realm);
      },
      send: async () => {
        checkPayloadSuccess(await apiRequest(address, { data: {} }));
        return follow;
      },
    });
  } catch (error) {
    trackRealmFollow({ follow, failed: true, realmId: id, source });
    throw error;
  }
  trackRealmFollow({ follow, failed: false, realmId: id, source });
}
