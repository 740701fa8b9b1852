/*
 * Turns a change in somebody's notifications or balances into message events on their
 * `notifications:` topic. A new notification first updates the standing kept for its recipient and
 * is then emitted as a feed item. Balances are read from the standing and emitted one purse at a
 * time.
 */
import { isListed, type Notification, notificationJson, notify } from '../world/notifications.ts';
import { standingOf } from '../world/standings.ts';
import type { ApiCall } from './call.ts';

/** Records that something happened to somebody, and says so on their live connections. */
export function tell(call: ApiCall, row: Parameters<typeof notify>[1]) {
  announce(call, notify(call.world, row));
}

export function announce({ site, world }: ApiCall, notification: Notification | undefined) {
  const told = notification && world.users.get(notification.user_id);
  // Nothing is counted or sent when there is no notification or its recipient isn't in the world.
  if (!told) return;
  const standing = standingOf(world, told.id);
  // An unlisted notification is still emitted below; it just doesn't raise the unread count.
  if (isListed(notification)) standing.notificationUnreadCount += 1;
  if (notification.type === 'friendship-request') standing.hasNewFriendRequests = true;
  const event_item = {
    ...notificationJson(world, notification, told),
    is_notification_feed_item: true,
  };
  site.events.emit('message', {
    topic: `notifications:${told.id}`,
    event: 'new-notification',
    payload: { notification_data: { event_item } },
  });
}

/** Tells somebody's other devices what is left after a purchase or a reward. */
export function tellBalances({ site, world, me }: ApiCall) {
  const { coinBalance, buxBalance } = standingOf(world, me.id);
  const purses = { coins: coinBalance, veskbux: buxBalance };
  // With 50 coins and 3 veskbux, two events go out, one for each identifier.
  for (const [identifier, available_balance] of Object.entries(purses)) {
    site.events.emit('message', {
      topic: `notifications:${me.id}`,
      event: 'wallet-updated',
      payload: { identifier, available_balance },
    });
  }
}
