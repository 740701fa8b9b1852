import { currentChatHost } from './chatHost';

/** Whether the user or a friend is online; null for others, since that isn't known. A tracked read. */
export function isUserOnline(userId: number): boolean | null {
  const host = currentChatHost.value;
  if (host?.currentUser.value?.value.id === userId) return true;
  return host?.friends.byUserId(userId)?.value.isOnline.value ?? null;
}
