import { showErrorGrowl } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import { checkPayloadSuccess, getPayloadMap } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { int, oneOrNull, text, time } from '../store/fields';
import { memberOf } from '../store/memberOf';
import { record } from '../store/record';
import type { ChatPushes } from './chatHost';

const logger = new AppLogger('ContentViewerChatInvite');

export enum ChatInviteStatus {
  open = 'open',
  accepted = 'accepted',
  declined = 'declined',
  canceled = 'canceled',
  error = 'error',
}

/** Someone asks a friend into a chat room. It travels inside a message. */
export class ChatInviteModel extends record(
  { kind: 'ChatInviteModel', typeName: 'Chat_Invite' },
  {
    invitedUser: oneOrNull('User'),
    inviterUser: oneOrNull('User'),
    roomTitle: text,
    chatMessageId: int,
    status: memberOf(ChatInviteStatus, ChatInviteStatus.error),
    addedOn: time,
  },
) {}

/** Declines an open invite, and tells the user when that fails. `busy` holds true meanwhile. */
export async function declineChatInvite(
  invite: Ref<ChatInviteModel | null>,
  busy: Ref<boolean>,
  userChannel: ChatPushes | null | undefined,
): Promise<void> {
  const { id, status } = invite.peek() ?? {};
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
    invite.update((held) => {
      if (held) held.status = ChatInviteStatus.declined;
      return held;
    });
  } catch (error) {
    logger.severe('Error declining chat invite,', error, { inviteId: id });
    showErrorGrowl(error, {
      message: 'Something went wrong declining this chat invite. Try again later.',
    });
  } finally {
    busy.set(false);
  }
}
