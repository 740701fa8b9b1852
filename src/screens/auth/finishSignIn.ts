import { checkPayloadSuccess, type JsonMap } from '@/core/payload';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { AccountService } from '@/services/account/AccountService';
import { handleAfterAuthAction } from '@/services/account/afterAuth';

/** The site names who is signed in beside its answer; one that names nobody let nobody in. */
export function checkSignIn(payload: JsonMap): void {
  checkPayloadSuccess(payload);
  if (!AccountService.instance.isLoggedIn) throw new Error('The answer to a sign-in names nobody.');
}

/** Someone with an account is in: on to the main page, and to what they came for. */
export function finishSignIn(): void {
  void replaceWithRootRoute();
  handleAfterAuthAction({ isNewAccount: false });
}
