import type { ChatInviteModel } from '@/models';
import { ChatInviteStatus } from '@/models/chat/chatInvite';
import { isCurrentUser } from '@/models/currentUser';

interface ChatInviteTexts {
  headline: string;
  /** The outcome; null while the reader still has to answer. */
  state: string | null;
}

const nameOf = (user: { username: string } | null | undefined) =>
  user ? `@${user.username}` : 'someone';

/**
 * The texts of an invite, as the reader sees it: the one who invited, or was invited. A tracked
 * read.
 */
export function chatInviteTexts(invite: ChatInviteModel): ChatInviteTexts {
  const inviter = invite.inviterUser.value;
  const invited = invite.invitedUser.value;
  const isInviter = inviter !== null && isCurrentUser(inviter);
  if (isInviter) {
    return {
      headline: `You invited ${nameOf(invited)} to a group chat.`,
      state: inviterState(invite.status, invited),
    };
  }
  const name = nameOf(inviter);
  return {
    headline: `${name.charAt(0).toUpperCase()}${name.slice(1)} invited you to a group chat.`,
    state: invitedState(invite.status),
  };
}

const BROKEN = 'Something went wrong with this chat invite.';

function inviterState(status: ChatInviteStatus, invited: { username: string } | null): string {
  switch (status) {
    case ChatInviteStatus.open:
      return "This invite hasn't been responded to yet.";
    case ChatInviteStatus.accepted:
    case ChatInviteStatus.declined:
      return invited ? `${nameOf(invited)} ${status} this invite.` : `This invite was ${status}.`;
    case ChatInviteStatus.canceled:
      return 'You canceled this invite.';
    case ChatInviteStatus.error:
      return BROKEN;
  }
}

function invitedState(status: ChatInviteStatus): string | null {
  switch (status) {
    case ChatInviteStatus.open:
      return null;
    case ChatInviteStatus.accepted:
    case ChatInviteStatus.declined:
      return `You ${status} this invite.`;
    case ChatInviteStatus.canceled:
      return 'This invite was canceled.';
    case ChatInviteStatus.error:
      return BROKEN;
  }
}
