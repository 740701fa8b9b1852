import { later, reactModules } from './modules';

/** The system's own sheet, in which somebody always chooses the same account. */
export function connectGoogle(): void {
  let isConfigured = false;
  reactModules.RNGoogleSignin = {
    getConstants: () => ({ SIGN_IN_CANCELLED: 'cancelled' }),
    async configure({ webClientId }: { webClientId?: string }) {
      isConfigured = webClientId !== undefined;
    },
    signOut: later,
    async signIn() {
      await later();
      return { idToken: isConfigured ? 'google-wren' : null };
    },
  };
}
