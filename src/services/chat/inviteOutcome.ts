import type { Ref } from '@/core/ref';
import { ChatInviteModel, ChatInviteStatus } from '@/models/chat/chatInvite';
import { fetchReferredData } from '@/services/content/fetchReferredData';

export function showInviteOutcome(
  invite: Ref<ChatInviteModel | null>,
  status: ChatInviteStatus,
): void {
  invite.update((held) => {
    if (held) held.status = status;
    return held;
  });
}

/**
 * Whether an invite that could not be answered isn't open any more: it was answered on another
 * device, taken back, or answered here and the reply got lost. It shows its outcome then.
 */
export async function isInviteSettled(invite: Ref<ChatInviteModel | null>): Promise<boolean> {
  const { id } = invite.peek() ?? {};
  try {
    ChatInviteModel.registerNullable(await fetchReferredData('chat-invite', String(id)));
  } catch {
    return false;
  }
  return invite.peek()?.status !== ChatInviteStatus.open;
}
