import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { unlessDone } from '@/core/untilAnswered';
import { type User, UserFriendship } from '@/models';
import { currentUserRef, isCurrentUser } from '@/models/currentUser';
import { FriendshipState } from '@/models/userRelations';
import { NotificationStore } from '@/services/notifications/NotificationStore';
import { fetchUserWithFriendship } from '@/services/profiles/fetchUser';
import { changeFriendship, friendshipWith, otherFriend } from './friendshipWith';

/** Reads are tracked. */
export function canSendFriendRequest(user: Ref<User>): boolean {
  const { friendRequestsEnabled, isBlocked, blockedYou } = user.value;
  return (
    currentUserRef.value !== null &&
    !isCurrentUser(user.value) &&
    !friendshipWith(user).value &&
    friendRequestsEnabled &&
    !isBlocked &&
    !blockedYou
  );
}

type Standing = Ref<UserFriendship> | null;

async function change(
  action: 'add' | 'accept' | 'remove',
  id: number,
  other: Ref<User>,
  isWanted: (standing: Standing) => boolean,
): Promise<void> {
  const send = async () => {
    const path = apiPath`/web/dash/friends/requests/${action}/${id}`;
    const payload = await apiRequest(path, { data: {} });
    checkPayloadSuccess(payload);
    // Some answers to a removal still hold what was removed.
    const left = action === 'remove' ? null : payload.userFriendship;
    const friendship = UserFriendship.registerNullable(left);
    if (friendship || action === 'remove') changeFriendship(other, friendship);
  };
  await NotificationStore.current.changeRequests(() =>
    unlessDone(send, async () => {
      await fetchUserWithFriendship(other);
      return isWanted(friendshipWith(other).peek());
    }),
  );
}

export async function sendFriendRequest(user: Ref<User>): Promise<void> {
  const store = NotificationStore.current;
  // The site also refuses when the other user has asked already, or is a friend.
  const isSent = (standing: Standing) => standing?.peek().state === FriendshipState.requestSent;
  await change('add', user.peek().id, user, isSent);
  store.countSentRequest(friendshipWith(user).peek());
}

export async function acceptFriendRequest(friendship: Ref<UserFriendship>): Promise<void> {
  const store = NotificationStore.current;
  const areFriends = (standing: Standing) => standing?.peek().state === FriendshipState.friends;
  const other = otherFriend(friendship.peek());
  const remove = () => store.removeRequest('requests', friendship);
  await change('accept', friendship.peek().id, other, areFriends).catch((error) => {
    // The other one has taken it back.
    if (friendshipWith(other).peek() === null) remove();
    throw error;
  });
  remove();
}

/** Ends a friendship, or a request on either side. */
export async function removeFriendship(friendship: Ref<UserFriendship>): Promise<void> {
  const store = NotificationStore.current;
  const { id, state } = friendship.peek();
  await change('remove', id, otherFriend(friendship.peek()), (standing) => standing === null);
  if (state === FriendshipState.requestReceived) store.removeRequest('requests', friendship);
  if (state === FriendshipState.requestSent) store.removeRequest('pendings', friendship);
}
