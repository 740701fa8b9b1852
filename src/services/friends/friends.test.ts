import type { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { answerAlways, answerPaths, siteAnswer } from '@/core/testing';
import { ModelService, User, UserFriendship } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { transport } from '@/platform/transport';
import { AccountService } from '@/services/account/AccountService';
import { NotificationStore } from '@/services/notifications/NotificationStore';
import { ProfileSummary } from '@/services/profiles/ProfileSummary';
import {
  acceptFriendRequest,
  canSendFriendRequest,
  removeFriendship,
  sendFriendRequest,
} from './friendRequests';
import { friendshipWith } from './friendshipWith';

const friendship = (id: number, state: number) => ({
  id,
  state,
  created_on: 90_000_500,
  user: { id: state === 1 ? 1 : 7 },
  target_user: { id: state === 1 ? 7 : 1 },
});

const counts = () => {
  const { requestCount, pendingCount } = NotificationStore.current;
  return [requestCount.peek(), pendingCount.peek()];
};

beforeEach(() => {
  registerService(new ModelService());
  registerService(new AccountService());
  currentUserRef.set(User.register({ id: 1 }));
});

test('a request that is sent and taken back leaves the count as it was', async () => {
  const ada = User.register({ id: 7 });
  answerAlways({ success: false });
  await expect(sendFriendRequest(ada)).rejects.toThrow();
  expect([counts(), friendshipWith(ada).peek()]).toEqual([[0, 0], null]);

  answerAlways({ success: true, userFriendship: friendship(3, 1) });
  await sendFriendRequest(ada);
  const sent = friendshipWith(ada).peek() as Ref<UserFriendship>;
  expect([counts(), sent.peek().state]).toEqual([[0, 1], 1]);

  answerAlways({ success: false });
  await expect(removeFriendship(sent)).rejects.toThrow();
  expect([counts(), friendshipWith(ada).peek()]).toEqual([[0, 1], sent]);

  answerAlways({ success: true, userFriendship: friendship(3, 0) });
  await removeFriendship(sent);
  expect([counts(), friendshipWith(ada).peek()]).toEqual([[0, 0], null]);
});

test('a request that was refused since the other one has asked is none that was sent', async () => {
  const ada = User.register({ id: 7 });
  answerPaths({
    'friends/requests': { success: false },
    'mobile/user/7': { user: { id: 7 }, userFriendship: friendship(3, 2) },
  });
  await expect(sendFriendRequest(ada)).rejects.toThrow();
  expect([counts()[1], friendshipWith(ada).peek()?.peek().state]).toEqual([0, 2]);
});

test('a request that was sent twice counts once', async () => {
  const ada = User.register({ id: 7 });
  answerAlways({ success: true, userFriendship: friendship(3, 1) });
  await Promise.all([sendFriendRequest(ada), sendFriendRequest(ada)]);
  expect(counts()).toEqual([0, 1]);
});

test('a request is accepted wherever it is shown, and leaves the list', async () => {
  const ada = User.register({ id: 7 });
  const store = NotificationStore.current;
  answerAlways({ requests: [friendship(4, 2)], requestCount: 1 });
  await store.requests.refresh();
  const [request] = store.requests.items.peek();
  if (!request) throw new Error('The request is missing.');
  expect(friendshipWith(ada).peek()).toBe(request);

  answerAlways({ success: false });
  await expect(acceptFriendRequest(request)).rejects.toThrow();
  expect(counts()).toEqual([1, 0]);

  answerAlways({ success: true, userFriendship: friendship(4, 3) });
  await acceptFriendRequest(request);
  expect([counts(), store.requests.items.peek()]).toEqual([[0, 0], []]);
  expect(friendshipWith(ada).peek()?.peek().state).toBe(3);

  // It is no request any more, so ending it counts for nothing.
  answerAlways({ requestCount: 2 });
  await store.requests.refresh();
  answerAlways({ success: true });
  await removeFriendship(request);
  expect(counts()).toEqual([2, 0]);
});

test('a request that the other one has taken back leaves the list when it is answered', async () => {
  const store = NotificationStore.current;
  answerAlways({ requests: [friendship(4, 2)], requestCount: 1 });
  await store.requests.refresh();
  const [request] = store.requests.items.peek() as [Ref<UserFriendship>];
  answerPaths({ 'mobile/user/7': { user: { id: 7 }, userFriendship: null } });
  await expect(acceptFriendRequest(request)).rejects.toThrow();
  expect([counts(), store.requests.items.peek()]).toEqual([[0, 0], []]);
});

test('whoever is blocked leaves the lists of requests and their counts', async () => {
  const store = NotificationStore.current;
  answerAlways({ pendings: [friendship(4, 1)], pendingCount: 1 });
  await store.pendings.refresh();
  answerAlways({ pendingCount: 0 });
  await store.removeRequestsWith(User.register({ id: 7 }));
  expect([counts(), store.pendings.items.peek()]).toEqual([[0, 0], []]);
});

test('a sent request that was accepted leaves the list, however far down it stands', async () => {
  const { pendings } = NotificationStore.current;
  const page = Array.from({ length: 24 }, (_, i) => friendship(10 + i, 1));
  answerAlways({ pendings: page });
  await pendings.refresh();
  answerAlways({ pendings: [friendship(4, 1), friendship(5, 1)] });
  await pendings.loadMore();
  // The news of it brings the friendship.
  UserFriendship.register(friendship(4, 3));
  answerAlways({ pendings: page });
  NotificationStore.current.catchUpRequests();
  await pendings.catchUp();
  const ids = pendings.items.peek().map((held) => held.peek().id);
  expect(ids).toEqual([...page.map(({ id }) => id), 5]);
});

test('an accepted request does not come back with a list that was asked for before', async () => {
  const store = NotificationStore.current;
  answerAlways({ requests: [friendship(4, 2)], requestCount: 1 });
  await store.requests.refresh();
  const [request] = store.requests.items.peek() as [Ref<UserFriendship>];

  let letGo = () => {};
  const older = siteAnswer({ requests: [friendship(4, 2)], requestCount: 1 });
  jest.mocked(transport).mockReturnValueOnce(
    new Promise((go) => {
      letGo = () => go(older);
    }),
  );
  const refresh = store.requests.refresh();
  await new Promise((done) => setTimeout(done, 0));
  answerPaths({ accept: { userFriendship: friendship(4, 3) }, friend: { requestCount: 0 } });
  await acceptFriendRequest(request);
  letGo();
  await refresh;
  expect([counts(), store.requests.items.peek()]).toEqual([[0, 0], []]);
  expect(request.peek().state).toBe(3);
});

test.each<[string, number | null, number | null, (held: Ref<UserFriendship>) => Promise<void>]>([
  ['sent', null, 1, () => sendFriendRequest(User.register({ id: 7 }))],
  ['accepted', 2, 3, acceptFriendRequest],
  ['taken back', 1, null, removeFriendship],
])('a request that was %s without an answer is looked up', async (_, before, after, act) => {
  const ada = User.register({ id: 7 });
  const stateOf = (state: number | null) => state && friendship(3, state);
  const held = UserFriendship.registerNullable(stateOf(before));
  friendshipWith(ada).set(held);
  answerPaths({
    'friends/requests': null,
    'mobile/user/7': { user: { id: 7 }, userFriendship: stateOf(before) },
  });
  await expect(act(held as Ref<UserFriendship>)).rejects.toThrow();
  answerPaths({
    'friends/requests': null,
    'mobile/user/7': { user: { id: 7 }, userFriendship: stateOf(after) },
  });
  await act(held as Ref<UserFriendship>);
  expect(friendshipWith(ada).peek()?.peek().state ?? null).toBe(after);
});

test.each([true, false])(
  'a profile that answers late knows nothing of a request: accepted %s',
  async (isAnswered) => {
    const ada = User.register({ id: 7 });
    const request = UserFriendship.register(friendship(4, 2));
    friendshipWith(ada).set(request);
    let letGo = () => {};
    const older = siteAnswer({ user: { id: 7 }, userFriendship: friendship(4, 2) });
    jest.mocked(transport).mockReturnValueOnce(
      new Promise((go) => {
        letGo = () => go(older);
      }),
    );
    const loading = new ProfileSummary(ada).load();
    await new Promise((done) => setTimeout(done, 0));
    answerPaths({
      accept: isAnswered ? { userFriendship: friendship(4, 3) } : null,
      'mobile/user/7': { user: { id: 7 }, userFriendship: friendship(4, 3) },
    });
    await acceptFriendRequest(request);
    letGo();
    await loading;
    expect(friendshipWith(ada).peek()?.peek().state).toBe(3);
  },
);

test('further requests are asked for by the time of the last one', async () => {
  const page = Array.from({ length: 24 }, (_, i) => friendship(10 + i, 2));
  const { requests } = NotificationStore.current;
  const question = answerAlways({ requests: page });
  await requests.refresh();
  await requests.loadMore();
  expect(question()).toEqual({
    _fields: { requests: { perPage: 24, pos: '90000.5' }, requestCount: true, pendingCount: true },
  });
  expect(requests.hasMore.peek()).toBe(false);
});

test.each([
  ['a stranger', {}, true],
  ['who wants no requests', { friend_requests_enabled: false }, false],
  ['whom they blocked', { is_blocked: true }, false],
  ['who blocked them', { blocked_you: true }, false],
  ['themselves', { id: 1 }, false],
])('people can befriend %s: %s', (_, more, can) => {
  const user = User.register({ id: 7, friend_requests_enabled: true, ...more });
  expect(canSendFriendRequest(user)).toBe(can);
  friendshipWith(user).set(UserFriendship.register(friendship(5, 0)));
  expect(canSendFriendRequest(user)).toBe(false);
  friendshipWith(user).set(null);
  currentUserRef.set(null);
  expect(canSendFriendRequest(user)).toBe(false);
});
