/*
 * Jest mock that remembers notifications by id, so that tests can show, list and dismiss them.
 */
import type { LocalNotification } from '../localNotifications';

/**
 * Lives as long as the module: clearing Jest's mocks leaves its entries in place.
 */
const shown = new Map<number, LocalNotification>();

export const showLocalNotification = jest.fn(async (notification: LocalNotification) => {
  shown.set(notification.id, notification);
});
export const shownNotificationIds = jest.fn(async () => [...shown.keys()]);
export const dismissNotifications = jest.fn(async () => shown.clear());
/**
 * `void` drops the boolean that `delete` returns.
 */
export const dismissNotification = jest.fn(async (id: number) => void shown.delete(id));
export const dismissPushes = jest.fn(async () => {});
export const onLocalNotificationTapped = jest.fn();
export const showNotificationsInFront = jest.fn();
export const askToNotify = jest.fn(async () => null);
