import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type User, UserFriendship } from '@/models';
import { isCurrentUser, signedInUser } from '@/models/signedInUser';
import { FriendshipState } from '@/models/userRelations';
import { NotificationStore } from '@/services/notifications/NotificationStore';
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

async function change(action: 'add' | 'accept' | 'remove', id: number) {
  const path = apiPath`/web/dash/friends/requests/${action}/${id}`;
  const payload = await apiRequest(path, { data: {} });
  checkPayloadSuccess(payload);
  return payload;
}

export async function sendFriendRequest(user: Ref<User>): Promise<void> {
  const { userFriendship } = await change('add', user.peek().id);
  const friendship = UserFriendship.registerNullable(userFriendship);
  NotificationStore.current.countSentRequest(friendship);
  friendshipWith(user).set(friendship);
}

export async function acceptFriendRequest(friendship: Ref<UserFriendship>): Promise<void> {
  const { userFriendship } = await change('accept', friendship.peek().id);
  UserFriendship.registerNullable(userFriendship);
  NotificationStore.current.removeRequest('requests', friendship);
}

/** Ends a friendship, or a request on either side. */
export async function removeFriendship(friendship: Ref<UserFriendship>): Promise<void> {
  await change('remove', friendship.peek().id);
  const { state } = friendship.peek();
  const store = NotificationStore.current;
  if (state === FriendshipState.requestReceived) store.removeRequest('requests', friendship);
  if (state === FriendshipState.requestSent) store.removeRequest('pendings', friendship);
  friendshipWith(otherFriend(friendship.peek())).set(null);
}
