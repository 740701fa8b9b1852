import { apiPath, apiRequest } from '@/core/api';
import type { Ref } from '@/core/ref';
import { User } from '@/models';
import { AccountService } from './AccountService';

/** Learns whose invitation brought this device. Who is known from a link stays unless it names another. */
export async function loadInviterUser(): Promise<void> {
  try {
    const payload = await apiRequest('/mobile/auth', { data: { _fields: { inviteUser: true } } });
    const inviter = User.registerNullable(payload.inviteUser);
    if (inviter) AccountService.instance.inviteUserRef.set(inviter);
  } catch {
    // Signing up works without it.
  }
}

/** The user that an invitation link names, or null. */
export async function fetchInvitingUser(username: string): Promise<Ref<User> | null> {
  const payload = await apiRequest(apiPath`/mobile/invite/@${username}`, {
    data: { _fields: { user: true } },
  });
  return User.registerNullable(payload.user);
}
