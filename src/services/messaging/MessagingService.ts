import { attempt } from '@/core/attempt';
import { AppLogger } from '@/core/logger';
import { watchRef } from '@/core/reactions';
import { openRoomId } from '@/models/chat/openRoom';
import { currentUserRef } from '@/models/currentUser';
import {
  askToNotify,
  dismissNotifications,
  onLocalNotificationTapped,
  showNotificationsInFront,
} from '@/platform/localNotifications';
import { deletePushToken, followPush, type PushMessage } from '@/platform/push';
import { readPushToken } from '@/platform/pushToken';
import { runAfterAuth } from '@/services/account/afterAuth';
import { SessionBoundService } from '@/services/account/SessionBoundService';
import { dismissChatNotification, forgetChatNotifications } from './chatNotifications';
import { hasOldTokenPref } from './oldPushToken';
import { openPush, showPush } from './pushHooks';
import { type PushPayload, parsePushPayload, readPushPayload } from './pushPayload';
import { registerPushToken } from './registerPushToken';

const logger = new AppLogger('MessagingService');

/** Connects the app with the site's messages to this device, and with what they lead to. */
export class MessagingService extends SessionBoundService {
  static override readonly serviceName = 'MessagingService';

  private tokenWork: Promise<void> = Promise.resolve();

  /** The message that launched the app is opened only now, when there is a page to open it from. */
  override async onAppStarted(): Promise<void> {
    showNotificationsInFront();
    watchRef(openRoomId, () => this.dismissOpenChat());
    this.afterToken('delete the last push token', () => this.dropOldToken());
    onLocalNotificationTapped((payload) => this.handleLocalNotificationPayload(payload));
    await followPush({
      onArrived: (message) => {
        // Drops a message that was on its way when its user signed out.
        if (currentUserRef.peek()) void attempt(logger, 'show a message', () => showPush(message));
      },
      onOpened: (message) => this.handleOpenedRemoteMessage(message),
      onNewToken: () => this.renewToken(),
    });
  }

  /** Messages of the open room are told like all others while the app is away. */
  override onForeground(): void {
    this.dismissOpenChat();
  }

  override onSignedIn(): void {
    this.renewToken();
  }

  override onSignedOut(): void {
    const forget = () => Promise.all([dismissNotifications(), forgetChatNotifications()]);
    const markToken = () => hasOldTokenPref.set(true);
    // At once: earlier work may wait for a connection, and the app be closed meanwhile.
    void attempt(logger, 'mark the last push token', markToken);
    this.afterToken('forget what the last user was told', async () => {
      // Once more, since that work may have deleted an older token and its mark.
      await markToken();
      await forget();
      await this.dropOldToken();
      // Once more, since messages could arrive until the token was deleted.
      await forget();
    });
  }

  private dismissOpenChat(): void {
    const roomId = openRoomId.peek();
    if (roomId === null) return;
    void attempt(logger, 'dismiss a notification', () => dismissChatNotification(roomId));
  }

  private renewToken(): void {
    this.afterToken('register the push token', async () => {
      await this.dropOldToken();
      const token = currentUserRef.peek() && (await readPushToken());
      if (token) await registerPushToken(token);
    });
  }

  private async dropOldToken(): Promise<void> {
    if (!(await hasOldTokenPref.get())) return;
    await deletePushToken();
    await hasOldTokenPref.set(false);
  }

  /** A token that is being deleted must not be told to the site for the next user. */
  private afterToken(what: string, run: () => Promise<void>): void {
    this.tokenWork = this.tokenWork.then(() => attempt(logger, what, run));
  }

  private handleOpenedRemoteMessage(message: PushMessage): void {
    logger.info('Opened a remote message.');
    this.open(parsePushPayload(message, 'background'));
  }

  private handleLocalNotificationPayload(written: string): void {
    logger.info('Opened a local notification.');
    if (written) this.open(readPushPayload(written));
  }

  private open(payload: PushPayload | null): void {
    const wasInFront = this.inForeground;
    if (!payload) return;
    runAfterAuth(
      () => void attempt(logger, 'open a notification', () => openPush(payload, wasInFront)),
    );
  }
}

export const requestPushPermission = (): Promise<void> =>
  attempt(logger, 'ask for permission to notify', async () => {
    const isGranted = await askToNotify();
    if (isGranted) logger.info('User granted permission.');
    else if (isGranted === false) logger.warning('User declined or has not accepted permission.');
  });
