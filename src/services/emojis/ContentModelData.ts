import type { JsonMap } from '@/core/jsonTypes';

/** The text or reaction that an emoji is chosen for. It decides which emojis may be used. */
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
