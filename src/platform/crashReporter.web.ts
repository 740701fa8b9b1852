import type { CrashReporter } from './crashReporter';

/** Browsers have no crash reporter of ours: the console shows every record and every error. */
export const crashReporter: CrashReporter = {
  enable: async () => {},
  log: () => {},
  recordError: () => {},
  setUserId: () => {},
};
