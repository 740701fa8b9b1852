import { Ref } from '@/core/ref';
import { type User, UserFriendship } from '@/models';
import { isCurrentUser } from '@/models/currentUser';

export type FriendshipHolder = Ref<Ref<UserFriendship> | null>;

const holders = new WeakMap<Ref<User>, FriendshipHolder>();

/**
 * The friendship between the signed-in user and somebody else, or the request for one. All views of
 * that person share it, so that what one of them changes the others show.
 */
export function friendshipWith(user: Ref<User>): FriendshipHolder {
  const holder = holders.get(user) ?? new Ref<Ref<UserFriendship> | null>(null);
  holders.set(user, holder);
  return holder;
}

/** The other user of a friendship. */
export function otherFriend({ user, targetUser }: UserFriendship): Ref<User> {
  return isCurrentUser(targetUser.value) ? user : targetUser;
}

/** Takes in a list of friendships as a payload has it. */
export function takeFriendships(value: unknown): Ref<UserFriendship>[] {
  const friendships = UserFriendship.registerList(value).peek();
  for (const friendship of friendships) {
    friendshipWith(otherFriend(friendship.peek())).set(friendship);
  }
  return friendships;
}
