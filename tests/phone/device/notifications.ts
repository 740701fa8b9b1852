import { emit, expoModules, silent } from './modules';

/** What the app has shown in the system's list, by its text. */
export const shown: string[] = [];

export function connectNotifications(): void {
  expoModules.ExpoNotificationScheduler = {
    ...silent,
    async scheduleNotificationAsync(id: string, { body }: { body: string }) {
      shown.push(body);
      return id;
    },
  };
  expoModules.ExpoNotificationPresenter = {
    ...silent,
    getPresentedNotificationsAsync: async () => [],
    dismissAllNotificationsAsync: async () => {},
  };
}

/** A message arrives for an app that nobody has open. */
export function receiveMessage(system: 'android' | 'ios', data: Record<string, string>): void {
  const message = { messageId: 'message', data };
  if (system === 'ios') emit('rnfb_messaging_message_received_background', message);
  else {
    const { AppRegistry } = require('react-native');
    AppRegistry.startHeadlessTask(1, 'ReactNativeFirebaseMessagingHeadlessTask', message);
  }
}
