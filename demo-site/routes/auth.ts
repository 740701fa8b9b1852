import type { ApiCall } from '../site/call.ts';
import type { Routes } from '../site/router.ts';
import { findUserByName } from '../world/people.ts';

const MAX_ATTEMPTS = 5;

function login(call: ApiCall) {
  const { world } = call;
  const name = call.text('username').toLowerCase();
  const failures = world.loginFailures.get(name) ?? 0;
  if (failures >= MAX_ATTEMPTS) return { success: false, reason: 'blocked-login' };
  const user = findUserByName(world, name);
  if (!user || world.passwords.get(user.id) !== call.text('password')) {
    world.loginFailures.set(name, failures + 1);
    return { success: false, reason: 'invalid-login' };
  }
  world.loginFailures.delete(name);
  call.signIn(user);
  return { success: true };
}

export const authRoutes: Routes = {
  'GET /web/auth/login': () => ({ attempts: MAX_ATTEMPTS }),
  'POST /web/auth/login': login,
  'POST /web/dash/account/logout': (call) => {
    call.signOut();
    return { success: true };
  },
};
