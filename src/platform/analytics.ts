import {
  getAnalytics,
  logEvent,
  setAnalyticsCollectionEnabled,
  setUserId,
  setUserProperties,
} from '@react-native-firebase/analytics';

export type EventParameters = Record<string, string | number>;

export interface AnalyticsClient {
  enable(): Promise<void>;
  logEvent(name: string, parameters?: EventParameters): Promise<void>;
  setUserId(id: string | null): Promise<void>;
  setUserProperty(name: string, value: string | null): Promise<void>;
}

export const analytics: AnalyticsClient = {
  enable: async () => setAnalyticsCollectionEnabled(getAnalytics(), true),
  logEvent: async (name, parameters) => logEvent(getAnalytics(), name as 'x_event', parameters),
  setUserId: async (id) => setUserId(getAnalytics(), id),
  setUserProperty: async (name, value) => setUserProperties(getAnalytics(), { [name]: value }),
};
