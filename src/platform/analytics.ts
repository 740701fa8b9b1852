/*
 * Sends analytics through Firebase behind a small client interface. The choice between that client
 * and the quiet one falls once, when the module loads, so callers needn't ask whether the build
 * has a Firebase app.
 */
import {
  getAnalytics,
  logEvent,
  setAnalyticsCollectionEnabled,
  setUserId,
  setUserProperties,
} from '@react-native-firebase/analytics';
import { analytics as quiet } from './analytics.web';
import { hasFirebaseApp } from './firebaseApp';

export type EventParameters = Record<string, string | number>;

export interface AnalyticsClient {
  enable(): Promise<void>;
  logEvent(name: string, parameters?: EventParameters): Promise<void>;
  setUserId(id: string | null): Promise<void>;
  setUserProperty(name: string, value: string | null): Promise<void>;
}

const firebase: AnalyticsClient = {
  enable: async () => setAnalyticsCollectionEnabled(getAnalytics(), true),
  // The cast only satisfies the library's typed event names; the real name goes out unchanged.
  logEvent: async (name, parameters) => logEvent(getAnalytics(), name as 'x_event', parameters),
  setUserId: async (id) => setUserId(getAnalytics(), id),
  setUserProperty: async (name, value) => setUserProperties(getAnalytics(), { [name]: value }),
};

export const analytics: AnalyticsClient = hasFirebaseApp ? firebase : quiet;
