import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess, getIfType, payloadTypes } from '@/core/payload';
import { BackgroundModel } from '@/models';

export interface MessageLimits {
  /** The most letters that a message may have. */
  length: number | null;
  /** The kinds of content that a message may hold, by the site's names; null where it doesn't say. */
  capabilities: string[] | null;
}

export async function fetchMessageLimits(roomId: number): Promise<MessageLimits> {
  const answer = await apiRequest(
    apiPath`/web/chat/rooms/get-message-content-capabilities/${roomId}`,
  );
  const length = getIfType(answer.lengthLimit, payloadTypes.int);
  return {
    length: length === null ? null : Math.max(0, length),
    capabilities: Array.isArray(answer.contentCapabilities)
      ? answer.contentCapabilities.map(String)
      : null,
  };
}

/** When a new message makes itself heard. */
export type ChatNotificationLevel = 'all' | 'mentions' | 'off';

export const chatNotificationLevels = (isGroup: boolean) =>
  [
    { value: 'all', label: 'All Messages' },
    ...(isGroup ? [{ value: 'mentions', label: 'Only @mentions' } as const] : []),
    { value: 'off', label: 'Nothing' },
  ] as const satisfies { value: ChatNotificationLevel; label: string }[];

export async function fetchNotificationLevel(roomId: number): Promise<string> {
  const answer = await apiRequest(apiPath`/web/chat/rooms/get-notification-settings/${roomId}`);
  return getIfType(answer.level, payloadTypes.text) ?? 'all';
}

export async function saveNotificationLevel(roomId: number, level: string): Promise<string> {
  const answer = await apiRequest(apiPath`/web/chat/rooms/set-notification-settings/${roomId}`, {
    data: { level },
  });
  checkPayloadSuccess(answer);
  return getIfType(answer.level, payloadTypes.text) ?? level;
}

/** The pictures that the user may put behind the room, and the one that is there, if the site says. */
export async function fetchRoomBackgrounds(roomId: number) {
  const answer = await apiRequest(apiPath`/web/chat/rooms/backgrounds/${roomId}`);
  return {
    backgrounds: BackgroundModel.registerList(answer.backgrounds).peek(),
    selectedId: answer.roomBackgroundId as unknown,
  };
}
