import { getMessaging, getToken } from '@react-native-firebase/messaging';

/** What the site sends this device's notifications to. */
export const readPushToken = (): Promise<string> => getToken(getMessaging());
