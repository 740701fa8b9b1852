import type { JsonMap } from '@/core/jsonTypes';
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

let questions = 0;
/** The question whose answer each one shows. */
const shownFor = new WeakMap<FriendshipHolder, number>();

/** Shows what the site made of a request, or of a friendship that ended. */
export function changeFriendship(user: Ref<User>, friendship: Ref<UserFriendship> | null): void {
  const holder = friendshipWith(user);
  shownFor.set(holder, ++questions);
  holder.set(friendship);
}

/**
 * Called when the site is asked about a user; gives what takes in the answer. One that others have
 * overtaken may not know of the last change, and leaves the friendship alone.
 */
export function askForFriendship(user: Ref<User>): (payload: JsonMap) => void {
  const holder = friendshipWith(user);
  const question = ++questions;
  return ({ userFriendship }) => {
    if (question < (shownFor.get(holder) ?? 0)) return;
    shownFor.set(holder, question);
    holder.set(UserFriendship.registerNullable(userFriendship));
  };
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
