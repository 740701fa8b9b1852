/*
 * Asks whether the user really wants to leave and, only on a yes, runs the logout under a blocking
 * route.
 */
import { logout } from '@/services/account/AccountService';
import { runWithBlockingRoute } from '@/ui/dialogs/runWithBlockingRoute';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';

export async function showLogoutConfirmation(): Promise<void> {
  const leave = await showConfirmDialog({
    title: 'Logout?',
    message: 'Are you seriously going to leave us?',
  });
  if (leave) await runWithBlockingRoute(logout);
}
