import { int, oneOrNull, text, time } from '../store/fields';
import { memberOf } from '../store/memberOf';
import { record } from '../store/record';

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
