import { apiPath, apiRequest } from '@/core/api';
import type { Ref } from '@/core/ref';
import { User } from '@/models';
import { AccountService } from './AccountService';

/** Learns whose invitation brought this device's user. Without an answer, nobody's did. */
export async function loadInviterUser(): Promise<void> {
  try {
    const payload = await apiRequest('/mobile/auth', { data: { _fields: { inviteUser: true } } });
    AccountService.instance.inviteUserRef.set(held(User.registerNullable(payload.inviteUser)));
  } catch {
    // Signing up works without it.
  }
}

/** The user that an invitation link names, or null. */
export async function fetchInvitingUser(username: string): Promise<Ref<User> | null> {
  const payload = await apiRequest(apiPath`/mobile/invite/@${username}`, {
    data: { _fields: { user: true } },
  });
  return held(User.registerNullable(payload.user));
}

const held = (ref: Ref<User | null>): Ref<User> | null => (ref.peek() ? (ref as Ref<User>) : null);
