import { ContentDocument } from '@/content/document/ContentDocument';
import type { ContentEditorController } from '@/content/editor/ContentEditorController';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { PhoenixException } from '@/realtime/phoenix/errors';
import { queueMessage } from '@/services/chat/chatSending';
import type { FormField } from '@/ui/forms/FormField';
import type { ChatRoomScreenState } from './ChatRoomScreenState';
import type { TypingNotice } from './TypingNotice';

/**
 * Sends what was written, or saves the message that was changed. A new one only fails where the
 * connection was lost while it waited for its pictures.
 */
export async function submitMessage(
  screen: ChatRoomScreenState,
  room: Ref<ChatRoomModel>,
  field: FormField<ContentDocument>,
  typing: TypingNotice,
  editor: ContentEditorController,
): Promise<void> {
  const { channel } = screen;
  const document = field.value.peek();
  if (!document?.hasContent) return;
  if (!channel || !screen.client?.currentUser.peek()) throw new PhoenixException();
  const content = document.toJsonText();
  const edited = screen.editedMessage.peek();
  if (edited) {
    await channel.pushAndWait('message_update', { id: edited.peek().id, content });
    // Another one may be edited by now, or this one has been changed further, if only by a letter.
    await editor.readLatest();
    const isDone = field.value.peek()?.toJsonText() === content;
    if (isDone && screen.editedMessage.peek() === edited) screen.editedMessage.set(null);
    screen.slowDown({ hasSent: true });
    return;
  }
  // It shows at once and stays until it has arrived, so nobody has to wait for the answer.
  void queueMessage(channel, room.peek(), content);
  const next = ContentDocument.chatMessage();
  editor.load(next, { keepsTyped: true });
  field.setValue(next);
  typing.stop();
  screen.slowDown({ hasSent: true });
  room.peek().resume();
  screen.scrollToNewest();
}
