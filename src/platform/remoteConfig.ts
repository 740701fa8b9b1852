import {
  fetchAndActivate,
  getAll,
  getRemoteConfig,
  getValue,
} from '@react-native-firebase/remote-config';
import { hasFirebaseApp } from './firebaseApp';
import { remoteConfig as quiet } from './remoteConfig.web';

type ConfigValue = string | number | boolean;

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

/** Before it has heard of a key, Firebase makes up an empty value: 0, false or no text. */
function heldValue(key: string) {
  const value = getValue(getRemoteConfig(), key);
  return value.getSource() === 'static' ? null : value;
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
  getBool: (key) => heldValue(key)?.asBoolean() ?? null,
  getNumber: (key) => heldValue(key)?.asNumber() ?? null,
  getString: (key) => heldValue(key)?.asString() ?? null,
  getAll: () =>
    Object.fromEntries(
      Object.entries(getAll(getRemoteConfig())).map(([key, value]) => [key, value.asString()]),
    ),
};

export const remoteConfig: RemoteConfigClient = hasFirebaseApp ? firebase : quiet;
