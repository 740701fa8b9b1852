import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import type { PushMessage } from '@/platform/push';
import { pushNotificationChannels } from './notificationChannels';

const logger = new AppLogger('MessagingService');

interface ActivityPushPayload {
  type: 'notification';
  eventItemId: number;
  eventItemType: string;
  title: string;
  body: string;
}

export interface ChatPmPushPayload {
  type: 'chatPm';
  messageId: number;
  roomId: number;
  /** `pm` for a talk between two. */
  roomType: string;
  roomTitle: string;
  senderId: number;
  senderAvatar: string;
  senderUsername: string;
  body: string;
}

interface RecommendedPostPushPayload {
  type: 'recommendationPost';
  postId: number;
}

interface QuestPushPayload {
  type: 'questNotification';
  questId: number;
  actionType: string;
  title: string;
  body: string;
}

interface CustomLinkPushPayload {
  type: 'customLink';
  url: string;
}

type Kind =
  | ActivityPushPayload
  | ChatPmPushPayload
  | RecommendedPostPushPayload
  | QuestPushPayload
  | CustomLinkPushPayload;

/** The one who showed a message: the app itself, or the system while the app was away. */
type NotificationDisplay = 'foreground' | 'background';

/** A message of the site, with the page that it leads to. */
export type PushPayload = Kind & {
  tag: string | null;
  display: NotificationDisplay;
};

type Values = Readonly<Record<string, unknown>>;

function text(values: Values, key: string, usual?: string): string {
  const value = values[key] ?? usual;
  if (typeof value !== 'string') throw new TypeError(`"${key}" is missing.`);
  return value;
}

/** The site writes numbers as text, the app's own notifications keep them as numbers. */
function int(values: Values, key: string): number {
  const value = values[key];
  const number = typeof value === 'string' && /^-?\d+$/.test(value) ? Number(value) : value;
  if (!Number.isSafeInteger(number)) throw new TypeError(`"${key}" is no number.`);
  return number as number;
}

const readers: { [Type in Kind['type']]: (values: Values) => Extract<Kind, { type: Type }> } = {
  notification: (values) => ({
    type: 'notification',
    eventItemId: int(values, 'eventItemId'),
    eventItemType: text(values, 'eventItemType'),
    title: text(values, 'title'),
    body: text(values, 'body'),
  }),
  chatPm: (values) => ({
    type: 'chatPm',
    messageId: int(values, 'messageId'),
    roomId: int(values, 'roomId'),
    roomType: text(values, 'roomType', 'pm'),
    roomTitle: text(values, 'roomTitle', ''),
    senderId: int(values, 'senderId'),
    senderAvatar: text(values, 'senderAvatar'),
    senderUsername: text(values, 'senderUsername'),
    body: text(values, 'body', ''),
  }),
  recommendationPost: (values) => ({
    type: 'recommendationPost',
    postId: int(values, 'postId'),
  }),
  questNotification: (values) => ({
    type: 'questNotification',
    questId: int(values, 'questId'),
    actionType: text(values, 'actionType'),
    title: text(values, 'title'),
    body: text(values, 'body'),
  }),
  customLink: (values) => ({ type: 'customLink', url: new URL(text(values, 'url')).href }),
};

const isKnown = (type: unknown): type is Kind['type'] =>
  typeof type === 'string' && Object.hasOwn(readers, type);

function parse(
  source: 'remote message' | 'local notification',
  values: Values,
  display: NotificationDisplay,
): PushPayload | null {
  const { type, tag } = values;
  if (!isKnown(type)) {
    logger.info(`Encountered a ${source} from background with an unhandled type`, { type });
    return null;
  }
  try {
    return { ...readers[type](values), tag: typeof tag === 'string' ? tag : null, display };
  } catch (error) {
    logger.severe(`Error while parsing ${source}`, error);
    return null;
  }
}

const defaultTitles: Values = {
  notification: 'New Notification',
  questNotification: 'New Quest Notification',
};

/** Null for what this version doesn't know, and for what is damaged. */
export function parsePushPayload(
  { data, notification }: PushMessage,
  display: NotificationDisplay,
): PushPayload | null {
  const type = String(data.type);
  if (type === 'recommendationPost') {
    return parse('remote message', { ...data, postId: data.emberlitPostId }, 'background');
  }
  const title = defaultTitles[type];
  if (title === undefined) return parse('remote message', data, display);
  const { channelId } = notification ?? {};
  if (channelId && !pushNotificationChannels.some(({ id }) => id === channelId)) return null;
  const texts = {
    title: notification?.title ?? title,
    body: notification?.body ?? notification?.title ?? '',
  };
  return parse('remote message', { ...data, ...texts }, display);
}

/** Writes the payload into a notification of the app itself, to be read again when it is tapped. */
export function writePushPayload({ display: _, ...payload }: PushPayload): string {
  return JSON.stringify(payload);
}

export function readPushPayload(written: string): PushPayload | null {
  try {
    const map: unknown = JSON.parse(written);
    if (!isMap(map)) throw new TypeError('The payload is no map.');
    return parse('local notification', map satisfies JsonMap, 'foreground');
  } catch (error) {
    logger.severe('Error while handling local notification', error);
    return null;
  }
}
