/*
 * Sends the refusal of a chat invite over the user's channel and writes the outcome into the
 * shared `invite` ref, so that its readers see it. After a failure the site is asked for the
 * invite first, and an error appears only if it is still open.
 */
import { showErrorGrowl } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import { checkPayloadSuccess, getPayloadMap } from '@/core/payload';
import type { Ref } from '@/core/ref';
import type { ChatPushes } from '@/models/chat/chatHost';
import { type ChatInviteModel, ChatInviteStatus } from '@/models/chat/chatInvite';
import { isInviteSettled, showInviteOutcome } from './inviteOutcome';

const logger = new AppLogger('ContentViewerChatInvite');

/** Declines an open invite, and tells the user when that fails. `busy` holds true meanwhile. */
export async function declineChatInvite(
  invite: Ref<ChatInviteModel | null>,
  busy: Ref<boolean>,
  userChannel: ChatPushes | null | undefined,
): Promise<void> {
  const { id, status } = invite.peek() ?? {};
  // An empty ref gives an undefined id and stops here, as does a second call while the first still
  // waits.
  if (id === undefined || status !== ChatInviteStatus.open || busy.peek()) return;
  if (!userChannel) {
    showErrorGrowl(null, {
      message: 'Unable to decline this chat invite. Please try again later.',
    });
    return;
  }
  busy.set(true);
  try {
    const reply = await userChannel.pushAndWait('invite_decline', { invite_id: id });
    checkPayloadSuccess(getPayloadMap(reply.response));
    showInviteOutcome(invite, ChatInviteStatus.declined);
  } catch (error) {
    // `finally` runs after this question, so `busy` stays true until it is answered.
    if (await isInviteSettled(invite)) return;
    logger.severe('Error declining chat invite,', error, { inviteId: id });
    showErrorGrowl(error, {
      message: 'Something went wrong declining this chat invite. Try again later.',
    });
  } finally {
    busy.set(false);
  }
}
