import { checkPayloadSuccess, type JsonMap } from '@/core/payload';
import { AccountService } from '@/services/account/AccountService';

/** The site names who is signed in beside its answer; one that names nobody let nobody in. */
export function checkSignIn(payload: JsonMap): void {
  checkPayloadSuccess(payload);
  if (!AccountService.instance.isLoggedIn) throw new Error('The answer to a sign-in names nobody.');
}
