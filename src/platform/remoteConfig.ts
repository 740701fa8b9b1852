import {
  fetchAndActivate,
  getAll,
  getBoolean,
  getNumber,
  getRemoteConfig,
  getString,
} from '@react-native-firebase/remote-config';
import { hasFirebaseApp } from './firebaseApp';
import { remoteConfig as quiet } from './remoteConfig.web';

export type ConfigValue = string | number | boolean;

export interface RemoteConfigClient {
  setDefaults(defaults: Record<string, ConfigValue>): void;
  setSettings(settings: { fetchTimeoutMillis: number; minimumFetchIntervalMillis: number }): void;
  fetchAndActivate(): Promise<void>;
  getBool(key: string): boolean | null;
  getNumber(key: string): number | null;
  getString(key: string): string | null;
  /** Everything that was activated, as text. */
  getAll(): Record<string, string>;
}

const firebase: RemoteConfigClient = {
  setDefaults(defaults) {
    getRemoteConfig().defaultConfig = defaults;
  },
  setSettings(settings) {
    getRemoteConfig().settings = settings;
  },
  async fetchAndActivate() {
    await fetchAndActivate(getRemoteConfig());
  },
  getBool: (key) => getBoolean(getRemoteConfig(), key),
  getNumber: (key) => getNumber(getRemoteConfig(), key),
  getString: (key) => getString(getRemoteConfig(), key),
  getAll: () =>
    Object.fromEntries(
      Object.entries(getAll(getRemoteConfig())).map(([key, value]) => [key, value.asString()]),
    ),
};

export const remoteConfig: RemoteConfigClient = hasFirebaseApp ? firebase : quiet;
