/*
 * Takes a sign-in with an outside account from its proof to the page that follows. `signInWith`
 * asks the provider's service for a token, hands it to that provider's `callback`, and then either
 * starts onboarding for a new account or finishes the sign-in for an existing one. Refused answers
 * become a `PayloadError` with a text for people, and one catch block shows and tracks them along
 * with failures of the device or the network.
 */
import { trackLogin, trackSignUp, trackSocialAuthFail } from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { PayloadError } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { openOnboardingPage } from '@/pages/auth';
import { appleSignIn, googleSignIn, type SocialSignIn } from '@/platform/socialSignIn';
import { AccountService } from '@/services/account/AccountService';
import { finishSignIn } from '@/services/account/afterAuth';
import { saveJoinOptions } from '@/services/config/RemoteConfigService';

export interface SocialProvider {
  /**
   * Also a part of the refusal code that `refusalText` compares with, and the name under which
   * analytics counts the attempt.
   */
  method: 'google' | 'apple';
  name: 'Google' | 'Apple';
  service: SocialSignIn;
  /** Takes the proof to the site, which answers who that is there. */
  callback: (token: string) => Promise<JsonMap>;
  logger: AppLogger;
}

export const google: SocialProvider = {
  method: 'google',
  name: 'Google',
  service: googleSignIn,
  callback: (token) =>
    apiRequest(apiPath`/web/auth/linked-accounts/link-callback/google?id_token=${token}`, {
      data: {},
    }),
  logger: new AppLogger('AuthGoogle'),
};

export const apple: SocialProvider = {
  method: 'apple',
  name: 'Apple',
  service: appleSignIn,
  callback: (code) =>
    apiRequest('/web/auth/linked-accounts/link-callback/apple', {
      data: { code },
      sendAsForm: true,
    }),
  logger: new AppLogger('AuthApple'),
};

function refusalText({ method, name }: SocialProvider, reason: unknown): string {
  switch (reason) {
    case 'no-email':
      return `Your ${name} account did not return an email address. Make sure you have verified it with ${name}.`;
    case 'duplicate-email':
      return `The email address on this ${name} account is already in use. Perhaps you already have an account?`;
    case 'no-unique-username':
      return 'Could not create a username for your account. Perhaps you already have an account?';
    // The code has to name this very provider: `invalid-apple-account` matches for Apple, while
    // for Google it falls through to the general text.
    case `invalid-${method}-account`:
      return `This ${name} account does not support Sign Up with ${name}.`;
    default:
      return `Unable to log in with ${name}.`;
  }
}

/** Signs in with another service's account, or makes one here for whoever has none yet. */
export async function signInWith(provider: SocialProvider): Promise<void> {
  const { method, logger, service, callback } = provider;
  let reason: string | undefined;
  logger.info('Logging in.');
  try {
    const token = await service.requestToken();
    // Null means that the person backed out. It ends here without an error message, and isn't
    // tracked as a failure.
    if (token === null) {
      logger.info("Canceled login, didn't choose an account.");
      return;
    }
    const payload = await callback(token);
    // Success alone isn't enough: the account service must also know somebody as signed in by now.
    if (payload.success !== true || !AccountService.instance.isLoggedIn) {
      // Only a string is kept for analytics and for choosing the text. Anything else leaves
      // `reason` undefined, which gives the general text.
      if (typeof payload.reason === 'string') reason = payload.reason;
      logger.warning('Got error response when trying to login.', { reason: payload.reason });
      throw new PayloadError(refusalText(provider, reason));
    }
    if (payload.accountCreated === true) {
      logger.info('Account was freshly created.');
      trackSignUp(method);
      // Awaited before onboarding opens, so that page doesn't start while the options are still
      // being saved.
      await saveJoinOptions();
      void openOnboardingPage({ afterSignUp: true });
    } else {
      logger.info('Logged in.');
      trackLogin(method);
      finishSignIn();
    }
  } catch (error) {
    // A `PayloadError` brings its own text, so no message is given for it. Other errors get the
    // general one, as null matches no case in `refusalText`.
    showErrorGrowl(error, {
      message: error instanceof PayloadError ? undefined : refusalText(provider, null),
    });
    trackSocialAuthFail(method, reason);
  }
}
