import { trackEvent } from '@/core/analytics';
import { NotificationModelType } from '@/models/notification/notificationType';
import { notificationTypes } from '@/models/notification/notificationTypes';
import { findMember } from '@/models/store/memberOf';
import { openChatRoom } from '@/pages/chat';
import { openNotificationLoaderPage } from '@/pages/notifications';
import { openPostPage } from '@/pages/posts';
import { openQuestPage } from '@/pages/quests';
import { closeInAppBrowser } from '@/platform/inAppBrowser';
import type { PushPayload } from '@/services/messaging/pushPayload';
import { handleLink } from '../links/handleLink';

/** Opens what a notification on the device tells of. */
export async function openPush(payload: PushPayload, wasInFront: boolean): Promise<void> {
  trackEvent('notification_open', {
    notification_type: payload.type,
    notification_tag: payload.tag,
    ...(payload.type === 'chatPm' && { room_type: payload.roomType }),
    ...(payload.type === 'notification' && { event_item_type: payload.eventItemType }),
    app_state_on_show: payload.display,
    app_state_on_open: wasInFront ? 'foreground' : 'background',
  });
  await closeInAppBrowser();
  await goTo(payload);
}

function goTo(payload: PushPayload): Promise<unknown> {
  switch (payload.type) {
    case 'chatPm':
      return openChatRoom(payload.roomId);
    case 'customLink':
      return handleLink(new URL(payload.url));
    case 'questNotification':
      return openQuestPage({ id: payload.questId });
    case 'recommendationPost':
      return openPostPage('notification', { postId: payload.postId });
    case 'notification': {
      const type = findMember(NotificationModelType, payload.eventItemType);
      return type && notificationTypes[type].opensPost
        ? openPostPage('notification', { notificationId: payload.eventItemId })
        : openNotificationLoaderPage(payload.eventItemId);
    }
  }
}
