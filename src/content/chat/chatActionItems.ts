/*
 * Builds the menus of the chat pages as lists of action items: the one for a chat is shown at once
 * in a sheet, while the one for a message is only returned, so that its caller decides how to
 * present it.
 */
import type { Ref } from '@/core/ref';
import { ChatRoomModel } from '@/models';
import {
  type ActionSheetItem,
  closingFirst,
  showActionItemsSheet,
} from '@/ui/dialogs/showActionItemsSheet';

interface ChatRoomActions {
  openNotificationSettings: () => void;
  leaveGroup: () => void;
}

/** Opens the menu of a chat in the list. Only a room can be left, a friend's chat can't. */
export function showChatRoomActions(
  chat: Ref<unknown>,
  { openNotificationSettings, leaveGroup }: ChatRoomActions,
): Promise<unknown> {
  const items: ActionSheetItem[] = [
    { label: 'Notification Settings', icon: 'megaphone', onTap: openNotificationSettings },
  ];
  // The kind of chat is checked once, when the menu opens, and the items stay as they are from
  // then on.
  if (chat.peek() instanceof ChatRoomModel) {
    items.push({ label: 'Leave Group', icon: 'logout', onTap: leaveGroup });
  }
  return showActionItemsSheet(closingFirst(items));
}

interface ChatMessageActions {
  addReaction: () => void;
  viewReactions: () => void;
}

export function buildChatMessageActionItems(
  { addReaction, viewReactions }: ChatMessageActions,
  { canReact, hasReactions }: { canReact: boolean; hasReactions: boolean },
): ActionSheetItem[] {
  // With both flags false the list comes back empty, so callers have to cope with no items.
  const items: ActionSheetItem[] = [];
  if (canReact) items.push({ label: 'Add reaction', icon: 'add-reaction', onTap: addReaction });
  if (hasReactions) items.push({ label: 'View reactions', icon: 'users', onTap: viewReactions });
  return items;
}
