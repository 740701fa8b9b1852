/*
 * Decides whether a push message that comes in the foreground is shown, and how. The message is
 * parsed first, and the type of its payload picks the way: chat messages have a notification of
 * their own, the others become a local notification built from the message. Nothing is shown if
 * parsing gives no payload, or if the chat room or a quest page is open.
 */
import { openRoomId } from '@/models/chat/openRoom';
import { myQuestsRoute, questRoute } from '@/pages/quests';
import { showLocalNotification, shownNotificationIds } from '@/platform/localNotifications';
import type { PushMessage } from '@/platform/push';
import { rootNavigator } from '@/routes/RouteNavigator';
import { showChatPmNotification } from '@/services/messaging/chatNotifications';
import { pushNotificationChannels } from '@/services/messaging/notificationChannels';
import { newNotificationId } from '@/services/messaging/notificationIds';
import {
  type PushPayload,
  parsePushPayload,
  writePushPayload,
} from '@/services/messaging/pushPayload';

const questPages: string[] = [questRoute.name, myQuestsRoute.name];

/** Shows a message that came while the app is in front, unless its subject is open already. */
export async function showPush(message: PushMessage): Promise<void> {
  const payload = parsePushPayload(message, 'foreground');
  if (!payload) return;
  switch (payload.type) {
    case 'chatPm':
      if (openRoomId.peek() !== payload.roomId) await showChatPmNotification(payload);
      break;
    case 'questNotification':
      // Looks through the whole stack, so a quest page that lies under another page silences the
      // message too.
      if (!rootNavigator.peek().some(({ name }) => questPages.includes(name ?? ''))) {
        await showPushNotification(payload, message);
      }
      break;
    case 'notification':
    case 'customLink':
      await showPushNotification(payload, message);
  }
}

async function showPushNotification(
  payload: PushPayload,
  { data, notification }: PushMessage,
): Promise<void> {
  // A string in the data wins, even an empty one, and only then comes the text of the
  // notification.
  const told = (key: 'title' | 'body') => {
    const value = data[key];
    return typeof value === 'string' ? value : (notification?.[key] ?? '');
  };
  await showLocalNotification({
    id: newNotificationId(await shownNotificationIds()),
    title: told('title'),
    body: told('body'),
    channelId: pushNotificationChannels.find(({ id }) => id === notification?.channelId)?.id,
    payload: writePushPayload(payload),
  });
}
