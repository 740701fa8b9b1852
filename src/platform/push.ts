import {
  deleteToken,
  getInitialNotification,
  getMessaging,
  onMessage,
  onNotificationOpenedApp,
  onTokenRefresh,
  type RemoteMessage,
  setBackgroundMessageHandler,
} from '@react-native-firebase/messaging';
import { hasFirebaseApp } from './firebaseApp';

/** A push message from the site to this device. */
export interface PushMessage {
  data: Readonly<Record<string, unknown>>;
  /** The notification that the system shows by itself while the app is not in front. */
  notification?: { title?: string; body?: string; channelId?: string };
}

const toPushMessage = ({ data = {}, notification }: RemoteMessage): PushMessage => ({
  data,
  notification: notification && {
    title: notification.title,
    body: notification.body,
    channelId: notification.android?.channelId,
  },
});

interface PushListeners {
  /** While the app is in front. */
  onArrived: (message: PushMessage) => void;
  /** Somebody tapped what the system showed, be it that the app ran already or not. */
  onOpened: (message: PushMessage) => void;
  onNewToken: (token: string) => void;
}

/** Follows the site's messages from now on; the one that launched the app is told first. */
export async function followPush({
  onArrived,
  onOpened,
  onNewToken,
}: PushListeners): Promise<void> {
  if (!hasFirebaseApp) return;
  const messaging = getMessaging();
  const told = new Set<string>();
  /** The tap that launched the app may be told as one from the background, too. */
  const open = (message: RemoteMessage) => {
    const { messageId } = message;
    if (messageId !== undefined && told.has(messageId)) return;
    if (messageId !== undefined) told.add(messageId);
    onOpened(toPushMessage(message));
  };
  onMessage(messaging, (message) => onArrived(toPushMessage(message)));
  onNotificationOpenedApp(messaging, open);
  onTokenRefresh(messaging, onNewToken);
  const launching = await getInitialNotification(messaging);
  if (launching) open(launching);
}

/** Called before any view is registered: the system may start the app only for this. */
export function answerPushInBackground(answer: (message: PushMessage) => Promise<void>): void {
  if (!hasFirebaseApp) return;
  setBackgroundMessageHandler(getMessaging(), (message) => answer(toPushMessage(message)));
}

/** From then on nothing that was meant for this user reaches the device. */
export async function deletePushToken(): Promise<void> {
  if (hasFirebaseApp) await deleteToken(getMessaging());
}
