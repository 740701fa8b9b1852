import { apiRequest } from '@/core/api';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { changeOptimistically } from '@/core/optimisticChange';
import { PagedList } from '@/core/paging/PagedList';
import { positions, scrollIds } from '@/core/paging/pageStrategies';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { intRef, Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { SteadyReads } from '@/core/steadyReads';
import { NotificationModel, type User, type UserFriendship } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import type { NotificationModelType } from '@/models/notification/notificationType';
import { FriendshipState } from '@/models/userRelations';
import { AccountService } from '@/services/account/AccountService';
import {
  clearUnreadCount,
  markCollaborationInvitesRead,
  markFriendRequestsRead,
  UnreadCountKind,
} from '@/services/account/unreadCounts';
import { fetchFeatureToggles } from '@/services/config/featureToggles';
import { appGifting } from '@/services/config/options';
import { otherFriend, takeFriendships } from '@/services/friends/friendshipWith';
import { NotificationFilter } from './NotificationFilter';

const PER_PAGE = 24;
const REQUESTS_PER_PAGE = 24;

/** Friend requests that the signed-in user received, and those that they sent. */
export type FriendRequestKind = 'requests' | 'pendings';

/** All that happened to the signed-in user, and the requests that wait for an answer on either side. */
export class NotificationStore {
  readonly filter = new NotificationFilter();
  readonly news = new PagedList(this.readNews(), { keyOf: (notification) => notification });
  readonly inviteCount = intRef(0);
  /** Everything before this was marked as read at once. */
  private readonly allReadUntil = new Ref<Date | null>(null);
  readonly requestCount = intRef(0);
  readonly pendingCount = intRef(0);
  readonly requests = this.friendRequests('requests');
  readonly pendings = this.friendRequests('pendings');
  private readonly reads = new SteadyReads();
  /** Sent from here, and in no list that the site has told yet. */
  private readonly unlisted = new Set<Ref<UserFriendship>>();

  /** That of whoever is signed in, for as long as they are. */
  static get current(): NotificationStore {
    const owner = currentUserRef.peek() ?? nobody;
    const store = stores.get(owner) ?? new NotificationStore();
    stores.set(owner, store);
    return store;
  }

  /** Shows other types of notifications than before. */
  async filterBy(types: Iterable<NotificationModelType>): Promise<void> {
    this.filter.pick(types);
    await this.news.readFrom(this.readNews());
  }

  /** A tracked read. */
  isUnread(notification: Ref<NotificationModel>): boolean {
    const { viewedOn, addedOn } = notification.value;
    const until = this.allReadUntil.value;
    return viewedOn === null && (until === null || addedOn >= until);
  }

  /** Shows at once; a refused request's error is thrown, and all is as before. */
  async markAllRead(): Promise<void> {
    const now = serverNow();
    await changeOptimistically(this, 'all read', {
      read: () => this.allReadUntil.peek(),
      to: now,
      show: (until) => this.allReadUntil.set(until),
      send: async () => {
        await apiRequest('/web/dash/activity/mark-all-read', { data: {} });
        return now;
      },
    });
  }

  /** Counts an invitation less, once the user has answered it. */
  countAnsweredInvite(): void {
    this.inviteCount.set(Math.max(this.inviteCount.peek() - 1, 0));
  }

  /** Sends what changes a friend request. Lists and counts that are read meanwhile are read again. */
  changeRequests<Result>(send: () => Promise<Result>): Promise<Result> {
    return this.reads.change(send);
  }

  /** Reads the lists of requests again, for somebody who looks at them. */
  catchUpRequests(): void {
    // One that is being read may not know of the latest yet.
    this.reads.askAgain();
    // The rows after the first page aren't read again, and "Cancel" would end a new friendship.
    this.pendings.removeWhere((held) => held.peek().state === FriendshipState.friends);
    void this.requests.catchUp();
    void this.pendings.catchUp();
  }

  countSentRequest(friendship: Ref<UserFriendship> | null): void {
    if (friendship && this.unlisted.has(friendship)) return;
    this.pendingCount.set(this.pendingCount.peek() + 1);
    if (friendship) this.unlisted.add(friendship);
  }

  /** The request was answered or taken back. */
  removeRequest(kind: FriendRequestKind, friendship: Ref<UserFriendship>): void {
    const list = this[kind];
    const wasCounted = list.items.peek().includes(friendship) || this.unlisted.has(friendship);
    // The site may have counted one that no list has brought yet.
    if (!wasCounted) return void this.countFriendRequests().catch(() => {});
    this.unlisted.delete(friendship);
    list.removeWhere((held) => held === friendship);
    const count = kind === 'requests' ? this.requestCount : this.pendingCount;
    count.set(Math.max(count.peek() - 1, 0));
  }

  /** Somebody was blocked, which ends the requests between them and the user. */
  async removeRequestsWith(user: Ref<User>): Promise<void> {
    for (const list of [this.requests, this.pendings]) {
      list.removeWhere((held) => otherFriend(held.peek()) === user);
    }
    await this.countFriendRequests();
  }

  private readNews() {
    return scrollIds(async (id) => {
      const [payload] = await Promise.all([
        this.requestNews(id),
        id === null && this.readSurroundings(),
      ]);
      const items = getPayloadList(payload.items);
      return {
        items: NotificationModel.registerSupportedList(items).peek(),
        received: items.length,
        scrollId: scrollIdOf(items.at(-1)),
      };
    });
  }

  private requestNews(scrollId: string | number | null): Promise<JsonMap> {
    const notificationTypes = this.filter.picked;
    if (scrollId === null) {
      return apiRequest('/web/dash/activity/notifications', { data: { notificationTypes } });
    }
    return apiRequest('/web/dash/activity/more/notifications', {
      data: { perPage: PER_PAGE, scrollId, scrollDirection: 'from', notificationTypes },
    });
  }

  /** Reads the counts and requests around the list. If that fails, the list is still worth showing. */
  private async readSurroundings(): Promise<void> {
    const { hasUnreadNotifications } = AccountService.instance;
    clearUnreadCount(UnreadCountKind.notifications, { flag: hasUnreadNotifications });
    await Promise.allSettled([
      this.countFriendRequests(),
      this.countInvites(),
      fetchFeatureToggles([appGifting], { replace: false }),
    ]);
  }

  private async countFriendRequests(): Promise<void> {
    const { requestCount, pendingCount } = this;
    const wasMarked = AccountService.instance.hasFriendRequests.peek();
    await this.count('/mobile/friend', { requestCount, pendingCount });
    // Nothing is left to open that would take the mark away.
    if (wasMarked && requestCount.peek() === 0) void markFriendRequestsRead();
  }

  private async countInvites(): Promise<void> {
    const { inviteCount } = this;
    const wasMarked = AccountService.instance.hasCollaborationRequests.peek();
    await this.count('/mobile/collaborator', { inviteCount });
    if (wasMarked && inviteCount.peek() === 0) void markCollaborationInvitesRead();
  }

  /** Asks the site how many requests wait: none where it doesn't say. If it can't be asked, the counts stay. */
  private async count(path: string, counts: Record<string, Ref<number>>): Promise<void> {
    const asked = Object.keys(counts).map((key) => [key, true]);
    const payload = await this.reads.read(() =>
      apiRequest(path, { data: { _fields: Object.fromEntries(asked) } }),
    );
    for (const [key, ref] of Object.entries(counts)) {
      ref.set(getIfType(payload[key], payloadTypes.int) ?? 0);
    }
  }

  private friendRequests(kind: FriendRequestKind): PagedList<Ref<UserFriendship>> {
    const fetch = async (position: string | null) => {
      const list = { perPage: REQUESTS_PER_PAGE, ...(position !== null && { pos: position }) };
      const payload = await this.reads.read(() =>
        apiRequest('/mobile/friend', {
          data: { _fields: { [kind]: list, requestCount: true, pendingCount: true } },
        }),
      );
      const countOf = (key: string) => getIfType(payload[key], payloadTypes.int);
      this.requestCount.set(countOf('requestCount') ?? this.requestCount.peek());
      this.pendingCount.set(countOf('pendingCount') ?? this.pendingCount.peek());
      return { items: takeFriendships(payload[kind]) };
    };
    const lastSecond = (held: readonly Ref<UserFriendship>[]) =>
      String((held.at(-1)?.peek().createdOn.getTime() ?? 0) / 1000);
    return new PagedList(positions(fetch, lastSecond, { pageSize: REQUESTS_PER_PAGE }), {
      keyOf: (friendship) => friendship,
      keepsEmpty: true,
    });
  }
}

const scrollIdOf = (item: unknown) =>
  isMap(item) ? getIfType(item.scroll_id, payloadTypes.text) : null;

const nobody = {};
const stores = new WeakMap<Ref<User> | typeof nobody, NotificationStore>();
