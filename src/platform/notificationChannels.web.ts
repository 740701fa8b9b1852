import type { NotificationChannel } from './notificationChannels';

/** Browsers have one switch for all of a site's notifications. */
export async function createNotificationChannel(_channel: NotificationChannel): Promise<void> {}
