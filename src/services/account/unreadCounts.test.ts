import { registerService } from '@/core/services';
import { AccountService } from './AccountService';
import { onClearNotifications, type QuestSeen, questsSeenElsewhere } from './unreadCounts';

const THIS_DEVICE = 'this-device';

test.each([
  ['notifications', 'other-device', ['friends', 'invites', 'activity']],
  ['friend-requests', 'other-device', ['notifications', 'invites', 'activity']],
  ['collaboration-requests', 'other-device', ['notifications', 'friends', 'activity']],
  ['activity', 'other-device', ['notifications', 'friends', 'invites', 'activity']],
  ['something-new', 'other-device', ['notifications', 'friends', 'invites', 'activity']],
  ['notifications', THIS_DEVICE, ['notifications', 'friends', 'invites', 'activity']],
])('"%s" seen on %s leaves unread: %j', (type, clientId, left) => {
  const account = registerService(new AccountService());
  account.hasUnreadNotifications.set(true);
  account.hasFriendRequests.set(true);
  account.hasCollaborationRequests.set(true);
  account.activityCount.set(3);

  onClearNotifications({ type, clientId }, THIS_DEVICE);

  const unread = {
    notifications: account.hasUnreadNotifications.value,
    friends: account.hasFriendRequests.value,
    invites: account.hasCollaborationRequests.value,
    activity: account.activityCount.value === 3,
  };
  expect(Object.keys(unread).filter((name) => unread[name as keyof typeof unread])).toEqual(left);
});

test('a quest that was seen elsewhere is told by its id', () => {
  registerService(new AccountService());
  const seen: QuestSeen[] = [];
  questsSeenElsewhere.subscribe((quest) => seen.push(quest));
  onClearNotifications({ type: 'new-quest', questId: 7 }, THIS_DEVICE);
  onClearNotifications({ type: 'new-quest', data: { questId: 8 } }, THIS_DEVICE);
  onClearNotifications({ type: 'quest-activity', questId: 'x' }, THIS_DEVICE);
  expect(seen).toEqual([7, 8].map((questId) => ({ kind: 'new-quest', questId })));
});
