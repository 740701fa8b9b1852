import { AppleAuthenticationScope, isAvailableAsync, signInAsync } from 'expo-apple-authentication';
import { AuthRequest, exchangeCodeAsync, ResponseType } from 'expo-auth-session';
import { Platform } from 'react-native';

/** An account at another service that people can sign in with. */
export interface SocialSignIn {
  isAvailable(): Promise<boolean>;
  /** What proves to the site who it is; null when the user thought better of it. */
  requestToken(): Promise<string | null>;
}

const GOOGLE = {
  authorizationEndpoint: 'https://accounts.google.com/o/oauth2/v2/auth',
  tokenEndpoint: 'https://oauth2.googleapis.com/token',
};
/** Set at build time, one for each system. */
const googleClientId =
  Platform.OS === 'ios'
    ? process.env.EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID
    : process.env.EXPO_PUBLIC_GOOGLE_ANDROID_CLIENT_ID;

export const googleSignIn: SocialSignIn = {
  isAvailable: async () => googleClientId !== undefined,
  async requestToken() {
    if (!googleClientId) throw new Error('This build has no Google client.');
    // Google sends the answer to the client's own name, written backwards.
    const scheme = googleClientId.split('.').reverse().join('.');
    const redirectUri = `${scheme}:/oauthredirect`;
    const request = new AuthRequest({
      clientId: googleClientId,
      redirectUri,
      responseType: ResponseType.Code,
      scopes: ['openid', 'email', 'profile'],
      extraParams: { prompt: 'select_account' },
    });
    const answer = await request.promptAsync(GOOGLE);
    if (answer.type === 'cancel' || answer.type === 'dismiss') return null;
    if (answer.type !== 'success') throw new Error('Google gave no answer.');
    const { idToken } = await exchangeCodeAsync(
      {
        clientId: googleClientId,
        code: answer.params.code ?? '',
        redirectUri,
        extraParams: { code_verifier: request.codeVerifier ?? '' },
      },
      GOOGLE,
    );
    if (!idToken) throw new Error('Google gave no token.');
    return idToken;
  },
};

export const appleSignIn: SocialSignIn = {
  isAvailable: () => isAvailableAsync(),
  async requestToken() {
    try {
      const { authorizationCode } = await signInAsync({
        requestedScopes: [AppleAuthenticationScope.EMAIL, AppleAuthenticationScope.FULL_NAME],
      });
      if (!authorizationCode) throw new Error('Apple gave no code.');
      return authorizationCode;
    } catch (error) {
      if ((error as { code?: string }).code === 'ERR_REQUEST_CANCELED') return null;
      throw error;
    }
  },
};
