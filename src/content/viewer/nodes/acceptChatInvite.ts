import { showErrorGrowl } from '@/core/errors';
import { isMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { checkPayloadSuccess, getPayloadMap } from '@/core/payload';
import type { Ref } from '@/core/ref';
import type { ChatInviteModel } from '@/models';
import type { ChatPushes } from '@/models/chat/chatHost';
import { ChatInviteStatus } from '@/models/chat/chatInvite';
import { openChatRoom } from '@/pages/chat';
import { PushError } from '@/realtime/phoenix/errors';
import { isInviteSettled, showInviteOutcome } from '@/services/chat/inviteOutcome';

const logger = new AppLogger('ContentViewerChatInvite');

/** Joins the room that an open invite leads to, and opens it. `busy` holds true meanwhile. */
export async function acceptChatInvite(
  invite: Ref<ChatInviteModel>,
  busy: Ref<boolean>,
  userChannel: ChatPushes | null | undefined,
): Promise<void> {
  const { id, status } = invite.peek();
  if (status !== ChatInviteStatus.open || busy.peek()) return;
  if (!userChannel) {
    showErrorGrowl(null, { message: 'Unable to accept this chat invite. Please try again later.' });
    return;
  }
  busy.set(true);
  try {
    const reply = await userChannel.pushAndWait('invite_accept', { invite_id: id });
    const response = getPayloadMap(reply.response);
    checkPayloadSuccess(response);
    if (!Number.isInteger(response.room_id)) throw new Error('The answer names no room.');
    showInviteOutcome(invite, ChatInviteStatus.accepted);
    void openChatRoom(response.room_id as number);
  } catch (error) {
    if (await isInviteSettled(invite)) return;
    logger.severe('Error accepting chat invite,', error, { inviteId: id });
    showErrorGrowl(error, {
      message: isRoomFull(error)
        ? "You can't join this chat because it has too many members"
        : 'Something went wrong accepting this chat invite. Try again later.',
    });
  } finally {
    busy.set(false);
  }
}

function isRoomFull(error: unknown): boolean {
  if (!(error instanceof PushError)) return false;
  const { response } = error.reply;
  return (
    response === 'too-many-members' || (isMap(response) && response.reason === 'too-many-members')
  );
}
