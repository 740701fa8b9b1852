import { AppLogger } from '@/core/logger';
import type { PushMessage } from '@/platform/push';
import { showChatPmNotification } from './chatNotifications';
import { hasOldTokenPref } from './oldPushToken';
import { parsePushPayload } from './pushPayload';

const logger = new AppLogger('MessagingService');

/** Runs while the app is away, without its services. What the site gave a text the system shows. */
export async function pushBackgroundHandler(message: PushMessage): Promise<void> {
  logger.info('Got background message.');
  const { data, notification } = message;
  if (data.type !== 'chatPm' || notification?.title || notification?.body) return;
  // It is meant for somebody who has signed out.
  if (await hasOldTokenPref.get()) return;
  const payload = parsePushPayload(message, 'background');
  if (payload?.type === 'chatPm') await showChatPmNotification(payload);
}
