import { getApps } from '@react-native-firebase/app';

/** A build without its file of a Firebase project has none; its Firebase modules keep quiet. */
export const hasFirebaseApp: boolean = getApps().length > 0;
