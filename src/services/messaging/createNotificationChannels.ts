/*
 * Creates the listed channels side by side; one failure rejects the whole call.
 */
import { createNotificationChannel } from '@/platform/notificationChannels';
import { pushNotificationChannels } from './notificationChannels';

export async function createNotificationChannels(): Promise<void> {
  await Promise.all(pushNotificationChannels.map(createNotificationChannel));
}
