import { isAvailableAsync, requestReview } from 'expo-store-review';
import { Linking, Platform } from 'react-native';

/** The app's page in the store of this system; set at build time. */
const storePageUrl =
  (Platform.OS === 'ios'
    ? process.env.EXPO_PUBLIC_APP_STORE_URL
    : process.env.EXPO_PUBLIC_PLAY_STORE_URL) || 'https://www.quorvel.example/app';

export const storeReview = {
  isAvailable: (): Promise<boolean> => isAvailableAsync(),
  request: (): Promise<void> => requestReview(),
  async openStorePage(): Promise<void> {
    await Linking.openURL(storePageUrl);
  },
};
