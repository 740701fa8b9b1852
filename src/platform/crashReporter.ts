/*
 * Reports crashes through Crashlytics, or through the quiet reporter in a build without a Firebase
 * app. Both keep to one interface, so callers don't see which they have.
 */
import {
  getCrashlytics,
  log,
  recordError,
  setCrashlyticsCollectionEnabled,
  setUserId,
} from '@react-native-firebase/crashlytics';
import { crashReporter as quiet } from './crashReporter.web';
import { hasFirebaseApp } from './firebaseApp';

export interface CrashReporter {
  enable(): Promise<void>;
  log(line: string): void;
  recordError(error: Error): void;
  setUserId(id: string): void;
}

const firebase: CrashReporter = {
  /** From then on it hears by itself of errors that nothing caught. */
  async enable() {
    await setCrashlyticsCollectionEnabled(getCrashlytics(), true);
  },
  log: (line) => log(getCrashlytics(), line),
  recordError: (error) => recordError(getCrashlytics(), error),
  // Callers see `void` here, so they don't wait for the id to be stored.
  setUserId: async (id) => {
    await setUserId(getCrashlytics(), id);
  },
};

export const crashReporter: CrashReporter = hasFirebaseApp ? firebase : quiet;
