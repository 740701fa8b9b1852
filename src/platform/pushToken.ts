import { getMessaging, getToken } from '@react-native-firebase/messaging';
import { hasFirebaseApp } from './firebaseApp';

/** What the site sends this device's notifications to; empty where it can send none. */
export const readPushToken = async (): Promise<string> =>
  hasFirebaseApp ? getToken(getMessaging()) : '';
