import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import {
  dismissNotification,
  dismissPushes,
  showLocalNotification,
  shownNotificationIds,
} from '@/platform/localNotifications';
import { preferences } from '@/platform/preferences';
import { newNotificationId } from './notificationIds';
import { type ChatPmPushPayload, type PushPayload, writePushPayload } from './pushPayload';

const logger = new AppLogger('ChatPmMessage');
const PREFIX = 'message:chat-pm:';
const MESSAGES = 10;
/** The system lists a notification a moment after it was asked to show it. */
const LISTING_MS = 3000;

interface ChatPmNotificationPerson {
  key: string;
  username: string;
  avatarUrl: string;
}

interface ChatPmNotificationMessage {
  body: string;
  timestamp: number;
  person: ChatPmNotificationPerson;
}

/** The latest messages of one room, which share a notification. */
interface ChatPmNotificationGroup {
  notificationId: number;
  messages: ChatPmNotificationMessage[];
}

let last: Promise<unknown> = Promise.resolve();

/** One after the other, since each adds to what the one before has left. */
function inTurn<Result>(run: () => Promise<Result>): Promise<Result> {
  const turn = last.then(run);
  last = turn.catch(() => {});
  return turn;
}

/** Adds a message to the notification of its room. Works without the rest of the app. */
export const showChatPmNotification = (payload: PushPayload & ChatPmPushPayload): Promise<void> =>
  inTurn(async () => {
    const { roomId, roomType, roomTitle, senderId, senderUsername, senderAvatar, body } = payload;
    const shown = await shownNotificationIds();
    const group = await loadChatPmNotificationGroup(roomId, shown);
    const message = {
      body,
      timestamp: Date.now(),
      person: { key: String(senderId), username: senderUsername, avatarUrl: senderAvatar },
    };
    const messages = [...(group?.messages ?? []), message].slice(-MESSAGES);
    const notificationId = group?.notificationId ?? newNotificationId(shown);
    const isTalkOfTwo = roomType === 'pm';
    await showLocalNotification({
      id: notificationId,
      title: isTalkOfTwo ? `@${senderUsername}` : roomTitle || 'Group Chat',
      // The newest first: a banner has room for two to four lines.
      body: messages
        .map(({ body, person }) => (isTalkOfTwo ? body : `@${person.username}: ${body}`))
        .reverse()
        .join('\n'),
      channelId: 'private_messages',
      payload: writePushPayload(payload),
    });
    await saveChatPmNotificationGroup(roomId, { notificationId, messages });
  });

/** Takes away what a room was told of, once somebody reads it. */
export const dismissChatNotification = (roomId: number): Promise<void> =>
  inTurn(async () => {
    const group = await readGroup(roomId);
    if (group) await dismissNotification(group.notificationId);
    await preferences.removeItem(PREFIX + roomId);
    await dismissPushes((data) => data.type === 'chatPm' && data.roomId === String(roomId));
  });

/** Forgets all messages kept on the device. After a sign-out they are nobody else's business. */
export const forgetChatNotifications = (): Promise<void> =>
  inTurn(async () => {
    const keys = await preferences.getAllKeys();
    const ours = keys.filter((key) => key.startsWith(PREFIX));
    await Promise.all(ours.map((key) => preferences.removeItem(key)));
  });

const saveChatPmNotificationGroup = (
  roomId: number,
  group: ChatPmNotificationGroup,
): Promise<void> => preferences.setItem(PREFIX + roomId, JSON.stringify(group));

/** Null once its notification was opened or swiped away: the next message begins a new one. */
async function loadChatPmNotificationGroup(
  roomId: number,
  shown: readonly number[],
): Promise<ChatPmNotificationGroup | null> {
  const group = await readGroup(roomId);
  if (!group) return null;
  const age = Date.now() - (group.messages.at(-1)?.timestamp ?? 0);
  return shown.includes(group.notificationId) || age < LISTING_MS ? group : null;
}

async function readGroup(roomId: number): Promise<ChatPmNotificationGroup | null> {
  const stored = await preferences.getItem(PREFIX + roomId);
  return stored ? parseGroup(stored) : null;
}

function parseGroup(stored: string): ChatPmNotificationGroup | null {
  try {
    const group: unknown = JSON.parse(stored);
    if (isMap(group) && Number.isInteger(group.notificationId) && Array.isArray(group.messages)) {
      return {
        notificationId: Number(group.notificationId),
        messages: group.messages.map(toMessage),
      };
    }
    throw new TypeError('That is no group of messages.');
  } catch (error) {
    logger.severe('Error trying to get existing room.', error);
    return null;
  }
}

function toMessage(value: unknown): ChatPmNotificationMessage {
  const { body, timestamp, person } = value as ChatPmNotificationMessage;
  const { key, username, avatarUrl } = person;
  return { body, timestamp, person: { key, username, avatarUrl } };
}
