import { ChatRoomModel } from '@/models';
import type { Chattable } from '@/models/chat/chattableSort';

/** Where one writes to a friend, or the group itself. */
export function roomIdOf(chat: Chattable): number {
  const held = chat.peek();
  return held instanceof ChatRoomModel ? held.id : held.roomId;
}
