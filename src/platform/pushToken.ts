import { getMessaging, getToken } from '@react-native-firebase/messaging';
import { hasFirebaseApp } from './firebaseApp';

/** The address of this device for push messages; empty where it can get none. */
export const readPushToken = async (): Promise<string> =>
  hasFirebaseApp ? getToken(getMessaging()) : '';
