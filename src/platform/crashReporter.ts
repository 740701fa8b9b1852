import {
  getCrashlytics,
  log,
  recordError,
  setCrashlyticsCollectionEnabled,
  setUserId,
} from '@react-native-firebase/crashlytics';

export interface CrashReporter {
  enable(): Promise<void>;
  log(line: string): void;
  recordError(error: Error): void;
  setUserId(id: string): void;
}

export const crashReporter: CrashReporter = {
  async enable() {
    await setCrashlyticsCollectionEnabled(getCrashlytics(), true);
  },
  log: (line) => log(getCrashlytics(), line),
  recordError: (error) => recordError(getCrashlytics(), error),
  setUserId: async (id) => {
    await setUserId(getCrashlytics(), id);
  },
};
