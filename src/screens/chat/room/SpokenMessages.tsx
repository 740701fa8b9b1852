import { useEffect } from 'react';
import { spokenText } from '@/content/document/plainText';
import { watchRefs } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { currentChatHost } from '@/models/chat/chatHost';
import { isLater } from '@/models/chat/messageOrder';
import { announce } from '@/platform/announce';
import { useIsInFront } from '@/ui/visibility/useIsInFront';

/**
 * Lets screen readers say what others write while the room is open, wherever in it somebody reads.
 * Draws nothing, so that no message is drawn again when something opens over the room.
 */
export function SpokenMessages({ room }: { room: Ref<ChatRoomModel> }) {
  const isInFront = useIsInFront();
  useEffect(() => {
    if (!isInFront) return;
    const { messages, queuedMessages } = room.peek();
    let newest = room.peek().newestMessage;
    const reaction = watchRefs([messages, queuedMessages], () => {
      const last = newest;
      newest = room.peek().newestMessage;
      if (!newest || (last && !isLater(newest, last))) return;
      const { userId, user, content } = newest.peek();
      if (userId === currentChatHost.peek()?.currentUser.peek()?.peek().id) return;
      announce(`${user.peek().displayName}: ${spokenText(content)}`);
    });
    return () => reaction.dispose();
  }, [room, isInFront]);
  return null;
}
