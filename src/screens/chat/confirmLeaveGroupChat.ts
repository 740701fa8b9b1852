import type { ChatRoomModel } from '@/models';
import { currentChatClient } from '@/services/chat/ChatClient';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { runOrTell } from './runOrTell';

/**
 * Leaves a group after a question. The live connection then takes it from the list and closes its
 * page.
 */
export async function confirmLeaveGroupChat(room: ChatRoomModel): Promise<void> {
  if (!room.isGroup) return;
  const isSure = await showConfirmDialog({
    message: 'Are you sure you want to leave the group chat?',
  });
  if (!isSure) return;
  await runOrTell(currentChatClient.peek()?.userChannel, (channel) => channel.leaveGroup(room));
}
