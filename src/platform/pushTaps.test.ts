import { getInitialNotification, onNotificationOpenedApp } from '@react-native-firebase/messaging';
import {
  addNotificationResponseReceivedListener,
  getLastNotificationResponse,
  type NotificationResponse,
} from 'expo-notifications';

const { followPush } = jest.requireActual<typeof import('./push')>('./push');
const { onLocalNotificationTapped } =
  jest.requireActual<typeof import('./localNotifications')>('./localNotifications');

jest.mock('./firebaseApp', () => ({ hasFirebaseApp: true }));
jest.mock('expo-notifications', () => ({
  addNotificationResponseReceivedListener: jest.fn(),
  getLastNotificationResponse: jest.fn(),
}));
jest.mock('@react-native-firebase/messaging', () => ({
  getInitialNotification: jest.fn(),
  getMessaging: jest.fn(),
  onMessage: jest.fn(),
  onNotificationOpenedApp: jest.fn(),
  onTokenRefresh: jest.fn(),
}));

const response = (identifier: string, type: string | null) =>
  ({
    notification: {
      date: 7,
      request: {
        identifier,
        trigger: type && { type },
        content: { data: { payload: `payload of ${identifier}` } },
      },
    },
  }) as unknown as NotificationResponse;

test('a tap is told once, however many tell of it', async () => {
  const message = { messageId: 'm1', data: { type: 'customLink' } };
  jest.mocked(getInitialNotification).mockResolvedValue(message as never);
  const own = response('4', null);
  jest.mocked(getLastNotificationResponse).mockReturnValue(own);

  const opened: unknown[] = [];
  onLocalNotificationTapped((payload) => opened.push(payload));
  const [tellLocal] = jest.mocked(addNotificationResponseReceivedListener).mock.lastCall ?? [];
  await followPush({
    onArrived: () => {},
    onOpened: ({ data }) => opened.push(data.type),
    onNewToken: () => {},
  });
  const [, tellPush] = jest.mocked(onNotificationOpenedApp).mock.lastCall ?? [];

  tellLocal?.(own);
  // The same message of the site, as the library for local notifications sees it.
  tellLocal?.(response('m1', 'push'));
  tellPush?.(message as never);
  expect(opened).toEqual(['payload of 4', 'customLink']);

  tellPush?.({ ...message, messageId: 'm2' } as never);
  tellLocal?.(response('5', null));
  expect(opened).toEqual(['payload of 4', 'customLink', 'customLink', 'payload of 5']);
});
