import {
  addNotificationResponseReceivedListener,
  dismissAllNotificationsAsync,
  dismissNotificationAsync,
  getLastNotificationResponse,
  getPresentedNotificationsAsync,
  type Notification,
  type NotificationResponse,
  requestPermissionsAsync,
  scheduleNotificationAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { hasFirebaseApp } from './firebaseApp';

export interface LocalNotification {
  /** Takes the place of the one that has this id. */
  id: number;
  title: string;
  body: string;
  channelId?: string;
  /** Comes back when it is tapped. */
  payload: string;
}

export async function showLocalNotification(notification: LocalNotification): Promise<void> {
  const { id, title, body, channelId, payload } = notification;
  await scheduleNotificationAsync({
    identifier: String(id),
    content: { title, body, sound: 'default', data: { payload } },
    trigger: channelId === undefined ? null : { channelId },
  });
}

/** The ids of those that the system still shows. */
export async function shownNotificationIds(): Promise<number[]> {
  const shown = await getPresentedNotificationsAsync();
  return shown.map(({ request }) => Number(request.identifier));
}

export const dismissNotifications = (): Promise<void> => dismissAllNotificationsAsync();

export const dismissNotification = (id: number): Promise<void> =>
  dismissNotificationAsync(String(id));

type PushData = Readonly<Record<string, unknown>>;

/**
 * Takes away what the system shows of the site's messages, by their data. Android doesn't tell which
 * one it shows.
 */
export async function dismissPushes(isMeant: (data: PushData) => boolean): Promise<void> {
  for (const { request } of await getPresentedNotificationsAsync()) {
    const { payload } = (request.trigger ?? {}) as { payload?: PushData };
    if (payload && isMeant(payload)) await dismissNotificationAsync(request.identifier);
  }
}

/** The site's own messages come here too, and are told elsewhere. */
const isOwn = ({ request }: Notification): boolean =>
  (request.trigger as { type?: string } | null)?.type !== 'push';

/** Tells of taps on what this app has shown, also of the one that launched it; of each once. */
export function onLocalNotificationTapped(listener: (payload: string) => void): void {
  const told = new Set<string>();
  const tell = (response: NotificationResponse | null) => {
    if (!response || !isOwn(response.notification)) return;
    const { date, request } = response.notification;
    const tap = `${request.identifier} ${date}`;
    if (told.has(tap)) return;
    told.add(tap);
    const payload = request.content.data?.payload;
    listener(typeof payload === 'string' ? payload : '');
  };
  addNotificationResponseReceivedListener(tell);
  tell(getLastNotificationResponse());
}

/** Shows what the app itself raises while it is in front, and not the site's message as well. */
export function showNotificationsInFront(): void {
  setNotificationHandler({
    handleNotification: async (notification) => {
      const isShown = isOwn(notification);
      return {
        shouldShowBanner: isShown,
        shouldShowList: isShown,
        shouldPlaySound: isShown,
        shouldSetBadge: false,
      };
    },
  });
}

/** Null where there is nothing to be notified of. */
export async function askToNotify(): Promise<boolean | null> {
  return hasFirebaseApp ? (await requestPermissionsAsync()).granted : null;
}
