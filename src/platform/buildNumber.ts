import { nativeBuildVersion } from 'expo-application';

/** Which build of its version the app is; null in browsers, which have none. */
export const buildNumber = nativeBuildVersion || null;
