import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getPayloadMap } from '@/core/payload';
import { EventEmitter } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import { EventItemModel } from '@/models';
import { NotificationModelType } from '@/models/notification/notificationType';
import { AccountService } from '../account/AccountService';

const logger = new AppLogger('Grid');

/** Tells of each new notification as it arrives. */
export const newEventItems = new EventEmitter<Ref<EventItemModel>>();

/** Takes in a "new-notification" of the live connection. */
export function onNewNotificationEvent(message: JsonMap): void {
  const { event_item } = getPayloadMap(message.notification_data);
  const item = EventItemModel.registerNullable(event_item);
  logger.info('Got notification.', { type: item?.peek().typeKey ?? null });
  if (!item) return;
  countAsUnread(item.peek());
  newEventItems.emit(item);
}

function countAsUnread({ type, isNotificationFeedItem }: EventItemModel): void {
  const account = AccountService.instance;
  if (type === NotificationModelType.postAdd) {
    account.activityCount.update((count) => count + 1);
    return;
  }
  if (isNotificationFeedItem) account.hasUnreadNotifications.set(true);
  if (type === NotificationModelType.friendshipRequest) account.hasFriendRequests.set(true);
  if (type === NotificationModelType.collaboratorInvite) account.hasCollaborationRequests.set(true);
}
