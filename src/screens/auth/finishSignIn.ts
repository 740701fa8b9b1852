import { replaceWithRootRoute } from '@/routes/startRoutes';
import { handleAfterAuthAction } from '@/services/account/afterAuth';

/** Someone with an account is in: on to the main page, and to what they came for. */
export function finishSignIn(): void {
  void replaceWithRootRoute();
  handleAfterAuthAction({ isNewAccount: false });
}
