import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { answerAlways, answerPaths, siteAnswer } from '@/core/testing';
import { ModelService, NotificationModel, UserFriendship } from '@/models';
import { transport } from '@/platform/transport';
import { AccountService } from '@/services/account/AccountService';
import { featureToggles } from '@/services/config/options';
import { SessionGridService } from '@/services/grid/SessionGridService';
import { markNotificationRead } from './markNotificationRead';
import { NotificationStore } from './NotificationStore';

const follow = (id: number, type = 'user-follow') => ({
  id,
  type,
  added_on: id * 1000,
  viewed_on: null,
  scroll_id: `after ${id}`,
});

const showGifts = (areOn: boolean) =>
  featureToggles.set(new Map([['app_gifting', new Ref(areOn)]]));

beforeEach(() => {
  registerService(new ModelService());
  registerService(new AccountService());
  registerService(new SessionGridService());
});

test('a page that this version knows nothing of is passed over, and the counts come along', async () => {
  const asked = answerPaths({
    'activity/notifications': { items: [follow(9, 'from-the-future')] },
    'activity/more/notifications': { items: [follow(8)] },
    'mobile/friend': { requestCount: 2, pendingCount: 1 },
    'mobile/collaborator': { inviteCount: 3 },
  });
  const store = new NotificationStore();
  await store.news.refresh();
  expect(store.news.items.peek().map((item) => item.peek().id)).toEqual([8]);
  expect(asked.filter((path) => path.includes('more'))).toHaveLength(1);
  const { requestCount, pendingCount, inviteCount } = store;
  expect([requestCount, pendingCount, inviteCount].map((count) => count.peek())).toEqual([2, 1, 3]);
});

test('the last request takes its mark along when it is answered on a profile', async () => {
  const { hasFriendRequests, hasCollaborationRequests } = AccountService.instance;
  for (const mark of [hasFriendRequests, hasCollaborationRequests]) mark.set(true);
  const answers = { notifications: { items: [follow(5)] }, collaborator: { inviteCount: 2 } };
  answerPaths({ ...answers, 'mobile/friend': { requestCount: 1 } });
  const store = new NotificationStore();
  await store.news.refresh();
  answerPaths({ ...answers, 'mobile/friend': { requestCount: 0, pendingCount: 1 } });
  const request = { id: 4, user: { id: 7 }, target_user: { id: 1 } };
  store.removeRequest('requests', UserFriendship.register(request));
  await new Promise(setImmediate);
  const asked = jest.mocked(transport).mock.calls.map(([{ url }]) => url);
  expect(asked.filter((url) => url.includes('-read'))).toEqual([
    expect.stringContaining('/mobile/friend/mark-requests-read'),
  ]);
  expect(store.requestCount.peek()).toBe(0);
});

test('the list comes without what stands around it', async () => {
  answerPaths({ notifications: { items: [follow(5)] } });
  const store = new NotificationStore();
  await store.news.refresh();
  expect(store.news.items.peek()).toHaveLength(1);
});

test('all types are shown until somebody picks, also those that are offered later', async () => {
  const { filter } = new NotificationStore();
  const before = filter.offered.length;
  expect(filter.isFiltered).toBe(false);
  filter.pick(filter.offered);
  showGifts(true);
  expect([filter.picked.length, filter.isFiltered]).toEqual([before + 1, false]);

  filter.pick(filter.offered.filter((type) => type !== 'shop-gift-received'));
  expect(filter.isFiltered).toBe(true);
  showGifts(false);
  expect([filter.picked.length, filter.isFiltered]).toEqual([before, false]);
  filter.pick([]);
  expect([filter.picked, filter.isFiltered]).toEqual([[], true]);
});

test('a notification that could not be marked as read is unread again, and can be tried again', async () => {
  const store = new NotificationStore();
  const notification = NotificationModel.register(follow(1));
  answerAlways(null);
  const marking = markNotificationRead(notification);
  expect(store.isUnread(notification)).toBe(false);
  await expect(marking).rejects.toThrow();
  expect(store.isUnread(notification)).toBe(true);

  const markingAll = store.markAllRead();
  expect(store.isUnread(notification)).toBe(false);
  await expect(markingAll).rejects.toThrow();
  expect(store.isUnread(notification)).toBe(true);

  const asked = answerPaths({ 'mark-read/1': { success: true } });
  await Promise.all([markNotificationRead(notification), markNotificationRead(notification)]);
  expect([store.isUnread(notification), asked.length]).toEqual([false, 1]);

  const takenBack = NotificationModel.register(follow(2));
  jest.mocked(transport).mockResolvedValue(siteAnswer({}, 404));
  await markNotificationRead(takenBack);
  expect(store.isUnread(takenBack)).toBe(false);
});
