import type { AnalyticsClient } from './analytics';

/** Nothing is measured in a browser; the log shows what a phone would send. */
export const analytics: AnalyticsClient = {
  enable: async () => {},
  logEvent: async () => {},
  setUserId: async () => {},
  setUserProperty: async () => {},
};
