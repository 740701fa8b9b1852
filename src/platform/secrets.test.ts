const mockKeyStore = {
  secrets: new Map<string, string>(),
  isBroken: false,
  hasBrokenKey: false,
  failures: 0,
  writes: 0,
};

/** Each service has a key of its own, and secrets of its own. */
function mockOpen<Result>(
  { keychainService = 'first' } = {},
  use: (service: string) => Result,
): Promise<Result> {
  const hasKey = !mockKeyStore.hasBrokenKey || keychainService !== 'first';
  if (mockKeyStore.isBroken || !hasKey || mockKeyStore.failures-- > 0)
    return Promise.reject(new Error('The key store is broken.'));
  return Promise.resolve(use(keychainService));
}

jest.mock('expo-secure-store', () => ({
  getItemAsync: (key: string, options?: object) =>
    mockOpen(options, (service) => mockKeyStore.secrets.get(`${service}-${key}`) ?? null),
  setItemAsync: (key: string, value: string, options?: object) =>
    mockOpen(options, (service) => {
      mockKeyStore.writes += 1;
      mockKeyStore.secrets.set(`${service}-${key}`, value);
    }),
}));

const mockPreferences = new Map<string, string>();
jest.mock('./preferences', () => ({
  preferences: {
    getItem: async (key: string) => mockPreferences.get(key) ?? null,
    setItem: async (key: string, value: string) => void mockPreferences.set(key, value),
    removeItem: async (key: string) => mockPreferences.delete(key),
  },
}));

/** As the app finds it when it starts again. */
function startOn(system: 'android' | 'ios') {
  jest.resetModules();
  jest.replaceProperty(require('react-native').Platform, 'OS', system);
  return jest.requireActual<typeof import('./secrets')>('./secrets').secrets;
}

beforeEach(() => {
  mockKeyStore.secrets.clear();
  Object.assign(mockKeyStore, { isBroken: false, hasBrokenKey: false, failures: 0, writes: 0 });
  mockPreferences.clear();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
});

test('an Android whose key store is broken keeps secrets until the app ends', async () => {
  await startOn('android').setItem('session', 'old');
  mockKeyStore.isBroken = true;
  const secrets = startOn('android');
  expect(await secrets.getItem('session')).toBeNull();
  await secrets.setItem('session', 'new');
  expect(await secrets.getItem('session')).toBe('new');
  expect(await startOn('android').getItem('session')).toBeNull();

  // Works again, and still has what was to be replaced.
  mockKeyStore.isBroken = false;
  expect(await startOn('android').getItem('session')).toBeNull();
});

test('an Android whose key store fails once signs nobody out', async () => {
  await startOn('android').setItem('session', 'old');
  mockKeyStore.failures = 1;
  expect(await startOn('android').getItem('session')).toBe('old');
  mockKeyStore.failures = 1;
  await startOn('android').setItem('session', 'new');
  expect(await startOn('android').getItem('session')).toBe('new');
});

test('a locked iPhone gives nothing away, and loses nothing', async () => {
  await startOn('ios').setItem('session', 'old');
  mockKeyStore.isBroken = true;
  const secrets = startOn('ios');
  await expect(secrets.getItem('session')).rejects.toThrow();
  await expect(secrets.setItem('session', 'new')).rejects.toThrow();
  mockKeyStore.isBroken = false;
  expect(await secrets.getItem('session')).toBe('old');
});

test('what has not changed is written once, but again if the key store had failed', async () => {
  const secrets = startOn('android');
  for (const value of ['same', 'same', 'other']) await secrets.setItem('session', value);
  expect(mockKeyStore.writes).toBe(2);
  mockKeyStore.isBroken = true;
  await secrets.setItem('session', 'new');
  mockKeyStore.isBroken = false;
  await secrets.setItem('session', 'new');
  expect(await startOn('android').getItem('session')).toBe('new');
});

test('a session that ends while it is being written stays ended', async () => {
  const secrets = startOn('android');
  await secrets.setItem('session', '');
  await Promise.all([secrets.setItem('session', 'new'), secrets.setItem('session', '')]);
  expect(await secrets.getItem('session')).toBe('');
  expect(await startOn('android').getItem('session')).toBe('');
});

test('an Android whose update breaks the key signs people out once, not at each start', async () => {
  await startOn('android').setItem('session', 'old');
  mockKeyStore.hasBrokenKey = true;
  expect(await startOn('android').getItem('session')).toBeNull();
  mockKeyStore.failures = 1;
  await startOn('android').setItem('session', 'new');
  mockKeyStore.failures = 1;
  expect(await startOn('android').getItem('session')).toBe('new');

  // The next update mends it, and the one after breaks it again: the other key has an older session.
  mockKeyStore.hasBrokenKey = false;
  expect(await startOn('android').getItem('session')).toBe('new');
  await startOn('android').setItem('session', '');
  expect(await startOn('android').getItem('session')).toBe('');
  mockKeyStore.hasBrokenKey = true;
  expect(await startOn('android').getItem('session')).toBeNull();
});
