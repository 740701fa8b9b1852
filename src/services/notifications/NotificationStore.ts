import { apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { positions } from '@/core/paging/pageStrategies';
import { getIfType, payloadTypes } from '@/core/payload';
import { intRef, type Ref } from '@/core/ref';
import type { User, UserFriendship } from '@/models';
import { signedInUser } from '@/models/signedInUser';
import { takeFriendships } from '@/services/friends/friendshipWith';

const REQUESTS_PER_PAGE = 24;

/** Friend requests that the signed-in user received, and those that they sent. */
export type FriendRequestKind = 'requests' | 'pendings';

/** What waits for an answer of the signed-in user, and what they wait for themselves. */
export class NotificationStore {
  readonly requestCount = intRef(0);
  readonly pendingCount = intRef(0);
  readonly requests = this.friendRequests('requests');
  readonly pendings = this.friendRequests('pendings');
  /** Sent from here, and in no list that the site has told yet. */
  private readonly unlisted = new Set<Ref<UserFriendship>>();

  /** That of whoever is signed in, for as long as they are. */
  static get current(): NotificationStore {
    const owner = signedInUser.peek() ?? nobody;
    const store = stores.get(owner) ?? new NotificationStore();
    stores.set(owner, store);
    return store;
  }

  countSentRequest(friendship: Ref<UserFriendship> | null): void {
    this.pendingCount.set(this.pendingCount.peek() + 1);
    if (friendship) this.unlisted.add(friendship);
  }

  /** The request was answered or taken back. */
  removeRequest(kind: FriendRequestKind, friendship: Ref<UserFriendship>): void {
    const list = this[kind];
    const wasCounted = list.items.peek().includes(friendship) || this.unlisted.has(friendship);
    if (!wasCounted) return;
    this.unlisted.delete(friendship);
    list.removeWhere((held) => held === friendship);
    const count = kind === 'requests' ? this.requestCount : this.pendingCount;
    count.set(Math.max(count.peek() - 1, 0));
  }

  private friendRequests(kind: FriendRequestKind): PagedList<Ref<UserFriendship>> {
    const fetch = async (position: string | null) => {
      const list = { perPage: REQUESTS_PER_PAGE, ...(position !== null && { pos: position }) };
      const payload = await apiRequest('/mobile/friend', {
        data: { _fields: { [kind]: list, requestCount: true, pendingCount: true } },
      });
      const countOf = (key: string) => getIfType(payload[key], payloadTypes.int);
      this.requestCount.set(countOf('requestCount') ?? this.requestCount.peek());
      this.pendingCount.set(countOf('pendingCount') ?? this.pendingCount.peek());
      return { items: takeFriendships(payload[kind]) };
    };
    const lastSecond = (held: readonly Ref<UserFriendship>[]) =>
      String((held.at(-1)?.peek().createdOn.getTime() ?? 0) / 1000);
    return new PagedList(positions(fetch, lastSecond, { pageSize: REQUESTS_PER_PAGE }), {
      keyOf: (friendship) => friendship,
    });
  }
}

const nobody = {};
const stores = new WeakMap<Ref<User> | typeof nobody, NotificationStore>();
