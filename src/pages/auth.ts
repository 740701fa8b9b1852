import { defineRoute } from '@/routes/defineRoute';
import { pushRoute, replaceStackWithRoute } from '@/routes/pushRoute';

const signedOut = { toAddress: () => ({}), opensSignedOut: true };

export const loginRoute = defineRoute('auth/login', signedOut);
export const openLoginPage = () => pushRoute(loginRoute);

export const joinRoute = defineRoute('auth/join', signedOut);
export const openJoinPage = () => pushRoute(joinRoute);

export const forgotPasswordRoute = defineRoute('auth/forgot', signedOut);
export const openForgotPasswordPage = () => pushRoute(forgotPasswordRoute);

/** Comes from a link in an e-mail; the key is a secret and stays out of the address. */
export const resetPasswordRoute = defineRoute<{ userId: number; resetKey: string }>(
  'auth/reset-password',
);
export const openResetPasswordPage = (userId: number, resetKey: string) =>
  pushRoute(resetPasswordRoute, { userId, resetKey });

export const authorizationLoaderRoute = defineRoute<{ userId: number; code: string; type: string }>(
  'auth/authorization-loader',
);
export const openAuthorizationLoaderPage = (userId: number, code: string, type: string) =>
  replaceStackWithRoute(authorizationLoaderRoute, { userId, code, type });

export const onboardingRoute = defineRoute<{ afterSignUp: boolean }>('auth/onboarding');
export const openOnboardingPage = ({ afterSignUp }: { afterSignUp: boolean }) =>
  replaceStackWithRoute(onboardingRoute, { afterSignUp });
