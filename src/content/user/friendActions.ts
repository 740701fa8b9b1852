/*
 * Turns the state of a friendship into the entries of an action sheet, so that menus and buttons
 * offer the same choices. Each entry runs an asynchronous request and reports a failure as an
 * error growl. Sending and removing also confirm their success, after the request is through.
 */
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { User, UserFriendship } from '@/models';
import { FriendshipState } from '@/models/userRelations';
import {
  acceptFriendRequest,
  canSendFriendRequest,
  removeFriendship,
  sendFriendRequest,
} from '@/services/friends/friendRequests';
import { friendshipWith } from '@/services/friends/friendshipWith';
import type { ActionSheetItem } from '@/ui/dialogs/showActionItemsSheet';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

/** The entries for a friendship: asking, answering, ending it. Reads are tracked. */
export function buildFriendActions(user: Ref<User>): ActionSheetItem[] {
  // Called within a reactive builder, this read makes the builder run again when a friendship
  // appears or goes away.
  const friendship = friendshipWith(user).value;
  if (!friendship) {
    return canSendFriendRequest(user)
      ? [action('Send Friend Request', 'friend-add-1', () => send(user))]
      : [];
  }
  const end = () => remove(friendship);
  switch (friendship.value.state) {
    case FriendshipState.requestReceived:
      return [
        action('Accept Friend Request', 'friend-add-2', () => acceptFriendRequest(friendship)),
        action('Reject Friend Request', 'friend-remove-1', end),
      ];
    case FriendshipState.requestSent:
      return [action('Cancel Friend Request', 'friend-remove-1', end)];
    case FriendshipState.friends:
      return [action('Remove Friend', 'friend-remove-1', end)];
    // Any other state offers nothing, so callers have to cope with an empty list.
    default:
      return [];
  }
}

/**
 * The sheet doesn't wait for `onTap`, so the failure has to be caught here, or it would end as an
 * unhandled rejection.
 */
const action = (
  label: string,
  icon: ActionSheetItem['icon'],
  run: () => Promise<void>,
): ActionSheetItem => ({ label, icon, onTap: () => void run().catch((e) => showErrorGrowl(e)) });

async function send(user: Ref<User>): Promise<void> {
  await sendFriendRequest(user);
  const { username } = user.peek();
  showGrowlSnackbar('success', {
    message: `A friend request has been sent to ${username}. You'll be notified when they accept.`,
  });
}

async function remove(friendship: Ref<UserFriendship>): Promise<void> {
  // Noted before the request, since the state may be a different one once the friendship is
  // removed, and the message depends on what it was.
  const wereFriends = friendship.peek().state === FriendshipState.friends;
  await removeFriendship(friendship);
  const message = wereFriends
    ? 'You are no longer friends with this user.'
    : 'Successfully canceled friend request to this user.';
  showGrowlSnackbar('success', { message });
}

/** Ends a friendship for a button, which tells the user if it fails. */
export const removeFriend = (friendship: Ref<UserFriendship>): void =>
  void remove(friendship).catch((error) => showErrorGrowl(error));
