import { GoogleSignin } from '@react-native-google-signin/google-signin';
import { AppleAuthenticationScope, signInAsync } from 'expo-apple-authentication';
import { Platform } from 'react-native';

/** An account at another service that people can sign in with. */
export interface SocialSignIn {
  readonly isAvailable: boolean;
  /** The token that proves to the site who the user is; null when they thought better of it. */
  requestToken(): Promise<string | null>;
}

/** Set at build time: Android proves itself to Google by its signature, and names the site's client. */
const webClientId = process.env.EXPO_PUBLIC_GOOGLE_WEB_CLIENT_ID || undefined;
const iosClientId = process.env.EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID || undefined;

export const googleSignIn: SocialSignIn = {
  isAvailable: (Platform.OS === 'ios' ? iosClientId : webClientId) !== undefined,
  async requestToken() {
    GoogleSignin.configure({ webClientId, iosClientId });
    // Otherwise the system takes the last account without asking.
    await GoogleSignin.signOut();
    const { type, data } = await GoogleSignin.signIn();
    if (type === 'cancelled') return null;
    if (!data.idToken) throw new Error('Google gave no token.');
    return data.idToken;
  },
};

export const appleSignIn: SocialSignIn = {
  // Every iOS that runs the app has it.
  isAvailable: Platform.OS === 'ios',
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
