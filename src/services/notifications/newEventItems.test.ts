import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { ModelService } from '@/models';
import { AccountService } from '../account/AccountService';
import { newEventItems, onNewNotificationEvent } from './newEventItems';

test.each<[string, JsonMap | undefined, string[], activity: number]>([
  ['a follow', { type: 'user-follow' }, ['notifications'], 0],
  ['a friend request', { type: 'friendship-request' }, ['notifications', 'friends'], 0],
  [
    'a friend request that the list leaves out',
    { type: 'friendship-request', is_notification_feed_item: false },
    ['friends'],
    0,
  ],
  ['an invitation', { type: 'collaborator-invite' }, ['notifications', 'collaboration'], 0],
  ['a post', { type: 'post-add' }, [], 1],
  ['something new', { type: 'moon-landing' }, [], 0],
  ['nothing', undefined, [], 0],
])('%s marks what is unread', (_name, item, unread, activity) => {
  registerService(new ModelService());
  const account = registerService(new AccountService());
  const heard: string[] = [];
  const subscription = newEventItems.subscribe(({ value }) => heard.push(value.typeKey));

  onNewNotificationEvent(item ? { notification_data: { event_item: { id: 1, ...item } } } : {});
  subscription.cancel();

  const flags = {
    notifications: account.hasUnreadNotifications,
    friends: account.hasFriendRequests,
    collaboration: account.hasCollaborationRequests,
  };
  expect(Object.entries(flags).flatMap(([name, flag]) => (flag.value ? [name] : []))).toEqual(
    unread,
  );
  expect(account.activityCount.value).toBe(activity);
  expect(heard).toEqual(unread.length + activity > 0 ? [item?.type] : []);
});
