import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type User, UserFriendship } from '@/models';
import { isCurrentUser, signedInUser } from '@/models/signedInUser';
import { FriendshipState } from '@/models/userRelations';
import { NotificationStore } from '@/services/notifications/NotificationStore';
import { fetchUserWithFriendship } from '@/services/profiles/fetchUser';
import { friendshipWith, otherFriend } from './friendshipWith';

/** Reads are tracked. */
export function canSendFriendRequest(user: Ref<User>): boolean {
  const { friendRequestsEnabled, isBlocked, blockedYou } = user.value;
  return (
    signedInUser.value !== null &&
    !isCurrentUser(user.value) &&
    !friendshipWith(user).value &&
    friendRequestsEnabled &&
    !isBlocked &&
    !blockedYou
  );
}

type Standing = Ref<UserFriendship> | null;

/**
 * Resolves with how the two stand then. Where that failed the site is asked for it: a lost answer may
 * have been a good one, and a refusal may come since an earlier try did all.
 */
async function change(
  action: 'add' | 'accept' | 'remove',
  id: number,
  other: Ref<User>,
  isDone: (standing: Standing) => boolean,
): Promise<Standing> {
  try {
    const path = apiPath`/web/dash/friends/requests/${action}/${id}`;
    const payload = await apiRequest(path, { data: {} });
    checkPayloadSuccess(payload);
    return UserFriendship.registerNullable(payload.userFriendship);
  } catch (error) {
    const isRead = await fetchUserWithFriendship(other).then(
      () => true,
      () => false,
    );
    const standing = friendshipWith(other).peek();
    if (isRead && isDone(standing)) return standing;
    throw error;
  }
}

export async function sendFriendRequest(user: Ref<User>): Promise<void> {
  const store = NotificationStore.current;
  const friendship = await store.changeRequests(() =>
    change('add', user.peek().id, user, (standing) => standing !== null),
  );
  store.countSentRequest(friendship);
  friendshipWith(user).set(friendship);
}

export async function acceptFriendRequest(friendship: Ref<UserFriendship>): Promise<void> {
  const store = NotificationStore.current;
  const { id } = friendship.peek();
  const areFriends = (standing: Standing) => standing?.peek().state === FriendshipState.friends;
  await store.changeRequests(() =>
    change('accept', id, otherFriend(friendship.peek()), areFriends),
  );
  store.removeRequest('requests', friendship);
}

/** Ends a friendship, or a request on either side. */
export async function removeFriendship(friendship: Ref<UserFriendship>): Promise<void> {
  const store = NotificationStore.current;
  const { id, state } = friendship.peek();
  const other = otherFriend(friendship.peek());
  await store.changeRequests(() => change('remove', id, other, (standing) => standing === null));
  if (state === FriendshipState.requestReceived) store.removeRequest('requests', friendship);
  if (state === FriendshipState.requestSent) store.removeRequest('pendings', friendship);
  friendshipWith(other).set(null);
}
