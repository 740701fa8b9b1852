import type { RemoteConfigClient } from './remoteConfig';

/** A browser holds no remote values, so every option keeps its default. */
export const remoteConfig: RemoteConfigClient = {
  setDefaults: () => {},
  setSettings: () => {},
  fetchAndActivate: async () => {},
  getBool: () => null,
  getNumber: () => null,
  getString: () => null,
  getAll: () => ({}),
};
