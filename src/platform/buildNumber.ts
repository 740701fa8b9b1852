import { nativeBuildVersion } from 'expo-application';

/** Which build of its version the app is; browsers have none. */
export const buildNumber = nativeBuildVersion;
