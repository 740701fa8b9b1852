import type { CrashReporter } from './crashReporter';

/** Browsers have no crash reporter of ours: the console already shows every record. */
export const crashReporter: CrashReporter = {
  enable: async () => {},
  log: () => {},
  recordError: () => {},
  setUserId: () => {},
};
