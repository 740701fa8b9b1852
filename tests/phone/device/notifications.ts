import { emit, expoModules, silent } from './modules';

interface Shown {
  body: string;
  /** As the system tells it to the app. */
  trigger: object | null;
}

/** The system's list of notifications, by their ids. */
export const shown = new Map<string, Shown>();

export function connectNotifications(): void {
  expoModules.ExpoNotificationScheduler = {
    ...silent,
    async scheduleNotificationAsync(id: string, { body }: { body: string }) {
      shown.set(id, { body, trigger: null });
      return id;
    },
  };
  expoModules.ExpoNotificationPresenter = {
    ...silent,
    getPresentedNotificationsAsync: async () =>
      [...shown].map(([identifier, { body, trigger }]) => ({
        request: { identifier, content: { body }, trigger },
      })),
    dismissNotificationAsync: async (id: string) => void shown.delete(id),
    dismissAllNotificationsAsync: async () => shown.clear(),
  };
}

/**
 * A message arrives for an app that nobody has open. The system shows its text, if the site gave it
 * one; Android forgets what it was about.
 */
export function receiveMessage(
  system: 'android' | 'ios',
  data: Record<string, string>,
  text?: string,
): void {
  const message = { messageId: 'message', data, ...(text && { notification: { body: text } }) };
  if (text) {
    const trigger = system === 'ios' ? { type: 'push', payload: { ...data, aps: {} } } : null;
    shown.set('expo-notifications://foreign_notifications?id=0', { body: text, trigger });
  }
  if (system === 'ios') emit('rnfb_messaging_message_received_background', message);
  else {
    const { AppRegistry } = require('react-native');
    AppRegistry.startHeadlessTask(1, 'ReactNativeFirebaseMessagingHeadlessTask', message);
  }
}
