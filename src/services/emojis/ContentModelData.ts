import type { JsonMap } from '@/core/jsonTypes';

/** What something is written for, or reacted to: it decides which emojis may be used. */
export type ContentModelData =
  | { kind: 'newChatMessage'; roomId: number }
  | { kind: 'commentingOnResource'; type: string; id: number }
  | { kind: 'resource'; type: string; id: number }
  | { kind: 'supporterMessage' };

export function modelDataParams(data: ContentModelData): JsonMap {
  switch (data.kind) {
    case 'newChatMessage':
      return { chatRoomId: data.roomId };
    case 'commentingOnResource':
      return { commentingOnResource: data.type, commentingOnResourceId: data.id };
    case 'resource':
      return { resource: data.type, resourceId: data.id };
    case 'supporterMessage':
      return { forSupporterMessage: true };
  }
}
