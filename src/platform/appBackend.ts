import { getApp } from '@react-native-firebase/app';
import { hasFirebaseApp } from './firebaseApp';

/** The native side starts the default app by itself; asking for it fails where it could not. */
export async function startAppBackend(): Promise<void> {
  if (hasFirebaseApp) getApp();
}
