/*
 * Puts together the menu for a tapped chat message and carries out its edit and remove entries.
 * The entries depend on the kind of message, its author, its reactions and the user signed in to
 * the chat, and showChatUserActions then adds its own about the author and opens the sheet.
 * Editing only sets `screen.editedMessage`, which submitMessage reads later to save a change
 * instead of sending something new. Removing asks first and then goes over the live channel.
 */
import { buildChatMessageActionItems } from '@/content/chat/chatActionItems';
import { openReactionDetails } from '@/content/reaction/openReactionDetails';
import { reactWithPickedEmoji } from '@/content/reaction/reactWithPickedEmoji';
import type { Ref } from '@/core/ref';
import type { ChatRoomModel } from '@/models';
import { canActOnMember } from '@/models/chat/chatRules';
import type { MessageRef } from '@/models/chat/messageOrder';
import type { ActionSheetItem } from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { runOrTell } from '../runOrTell';
import type { ChatRoomScreenState } from './ChatRoomScreenState';
import { showChatUserActions } from './showChatUserActions';

/** Opens the menu of a message, with the entries about its author. */
export function showMessageActions(
  screen: ChatRoomScreenState,
  room: Ref<ChatRoomModel>,
  message: MessageRef,
): void {
  const items = itemsFor(screen, room.peek(), message);
  void showChatUserActions(screen, room, message.peek().user, items);
}

function itemsFor(
  screen: ChatRoomScreenState,
  room: ChatRoomModel,
  message: MessageRef,
): ActionSheetItem[] {
  // The site doesn't know it yet.
  if (room.outgoingMessages.peek().has(message)) return [];
  const { type, isAutomated, user, reactionCounts } = message.peek();
  const me = screen.client?.currentUser.peek()?.peek();
  // Without a chat user `me?.id` is undefined, which equals no author's id, so neither editing nor
  // removing is offered.
  const isMine = user.peek().id === me?.id;
  const isWritten = type === 'content' && !isAutomated;
  const items = buildChatMessageActionItems(
    {
      addReaction: () => void reactWithPickedEmoji(message),
      viewReactions: () => void openReactionDetails(message),
    },
    {
      canReact: isWritten && me !== undefined,
      hasReactions: reactionCounts.peek().length > 0,
    },
  );
  // Removing below needs no `isWritten`: an automated message of one's own can be taken away but
  // not changed.
  if (isWritten && isMine) {
    const edit = () => screen.editedMessage.set(message);
    items.push({ label: 'Edit Message', icon: 'edit', onTap: edit });
  }
  if (isMine || (me && canActOnMember(room, me, user.peek()))) {
    const remove = () => void removeMessageWithConfirm(screen, message);
    items.push({ label: 'Remove Message', icon: 'trash-can', onTap: remove });
  }
  return items;
}

async function removeMessageWithConfirm(
  screen: ChatRoomScreenState,
  message: MessageRef,
): Promise<void> {
  const isSure = await showConfirmDialog({
    message: 'Are you sure you want to remove this message?',
  });
  if (!isSure) return;
  // Checked after the dialog, since another message may be under edit by then; that one is left
  // alone. The edit ends before the request, so it stays ended even if the removal fails.
  if (screen.editedMessage.peek() === message) screen.editedMessage.set(null);
  await runOrTell(screen.channel, (channel) => channel.removeMessage(message));
}
