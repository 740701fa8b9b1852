/*
 * Passes on to friends what changes between them, as events on their `user:` topics. When
 * somebody's presence changes, the diff goes to each of their friends. When a friendship begins or
 * ends, both sides get a presence diff about the other and then the event itself. Both paths rely
 * on the friend list of the current world, or on the pair named by the friendship.
 */
import type { JsonMap } from '../site/requests.ts';
import type { Site } from '../site/site.ts';
import { chatUserJson, friendIdsOf, roomOfTwo, seemsOnline } from '../world/chat.ts';
import type { Friendship } from '../world/relations.ts';
import type { SocketConnection } from './connection.ts';
import { type Diff, Presence } from './presence.ts';

type Tell = (topic: string, event: string, payload: JsonMap) => void;

/** What friends hear of each other: that they are friends, and when one of them comes or goes. */
export class FriendLines {
  readonly online: Presence<SocketConnection>;
  readonly #site: Site;
  readonly #tell: Tell;

  constructor(site: Site, tell: Tell) {
    this.#site = site;
    this.#tell = tell;
    this.online = new Presence((diff) => this.#tellFriends(diff));
    site.events.on('befriended', (friendship) => this.#tellBoth(friendship, 'friend_add'));
    site.events.on('parted', (friendship) => this.#tellBoth(friendship, 'friend_remove'));
  }

  here(userId: number): JsonMap {
    // Users who seem online by the world's account need no connection; user 5 gets the fixed ref
    // `F5`.
    if (seemsOnline(this.#site.world, userId)) {
      return { [userId]: { metas: [{ phx_ref: `F${userId}` }] } };
    }
    const entry = this.online.list[userId];
    return entry ? { [userId]: entry } : {};
  }

  #tellFriends(diff: Diff) {
    // A diff is taken to be about one person, whose id is its first key.
    const [who] = Object.keys({ ...diff.joins, ...diff.leaves });
    for (const id of friendIdsOf(this.#site.world, Number(who))) {
      this.#tell(`user:${id}`, 'presence_diff', diff);
    }
  }

  #tellBoth({ user_id, target_user_id }: Friendship, event: 'friend_add' | 'friend_remove') {
    const { world } = this.#site;
    const pair = [user_id, target_user_id] as const;
    // Goes through the pair both ways: for 3 and 8, first 3 hears about 8, then 8 about 3.
    for (const [me, other] of [pair, [...pair].reverse()] as [number, number][]) {
      const friend = world.users.get(other);
      if (!friend) continue;
      const isNew = event === 'friend_add';
      // An absent friend gives an empty map, and the diff then changes nothing.
      const here = this.here(other);
      this.#tell(`user:${me}`, 'presence_diff', {
        joins: isNew ? here : {},
        leaves: isNew ? {} : here,
      });
      const payload = isNew
        ? chatUserJson(world, friend, roomOfTwo(world, me, other))
        : { user_id: other };
      this.#tell(`user:${me}`, event, payload);
    }
  }
}
