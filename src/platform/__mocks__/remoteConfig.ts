/**
 * Remote config without any values: each typed getter answers null, and `getAll` an empty object.
 */
export const remoteConfig = {
  setDefaults: jest.fn(),
  setSettings: jest.fn(),
  fetchAndActivate: jest.fn(async () => {}),
  getBool: jest.fn((_key: string): boolean | null => null),
  getNumber: jest.fn((_key: string): number | null => null),
  getString: jest.fn((_key: string): string | null => null),
  getAll: jest.fn(() => ({})),
};
