import { apiRequest } from '@/core/api';
import type { Ref } from '@/core/ref';
import { User } from '@/models';
import { AccountService } from '@/services/account/AccountService';

/** Finds out whose invitation brought this device; without one the pages greet everybody alike. */
export async function loadAuthInviteUser(): Promise<void> {
  try {
    const payload = await apiRequest('/mobile/auth', { data: { _fields: { inviteUser: true } } });
    const user = User.registerNullable(payload.inviteUser);
    if (user.peek()) AccountService.instance.inviteUserRef.set(user as Ref<User>);
  } catch {
    // Logged with the request.
  }
}
