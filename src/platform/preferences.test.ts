const mockDisk = { kept: new Map<string, string>(), isFull: false, fault: '' };

function mockWrite(write: () => void): Promise<void> {
  if (mockDisk.isFull) return Promise.reject(new Error('database or disk is full'));
  return Promise.resolve(write());
}

function mockRead<Result>(read: () => Result): Promise<Result> {
  if (mockDisk.fault) return Promise.reject(new Error(mockDisk.fault));
  return Promise.resolve(read());
}

jest.mock('expo-sqlite/kv-store', () => ({
  __esModule: true,
  default: {
    getItem: (key: string) => mockRead(() => mockDisk.kept.get(key) ?? null),
    getAllKeys: () => mockRead(() => [...mockDisk.kept.keys()]),
    setItem: (key: string, value: string) => mockWrite(() => void mockDisk.kept.set(key, value)),
    removeItem: (key: string) => mockWrite(() => void mockDisk.kept.delete(key)),
  },
}));

const { preferences } = jest.requireActual<typeof import('./preferences')>('./preferences');

test('a full phone remembers what it is told, and keeps it again once it has room', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  for (const key of ['theme', 'session']) await preferences.setItem(key, 'old');
  mockDisk.isFull = true;
  await preferences.setItem('theme', 'new');
  await preferences.setItem('volume', '3');
  await preferences.removeItem('session');
  expect(await preferences.getItem('theme')).toBe('new');
  expect(await preferences.getItem('session')).toBeNull();
  expect(await preferences.getAllKeys()).toEqual(['theme', 'volume']);

  mockDisk.isFull = false;
  await preferences.setItem('theme', 'newest');
  await preferences.removeItem('session');
  expect(await preferences.getItem('theme')).toBe('newest');
  expect(Object.fromEntries(mockDisk.kept)).toEqual({ theme: 'newest' });
});

test('what a damaged file holds is absent, what a locked iPhone holds is not', async () => {
  for (const fault of [
    'file is not a database',
    'database disk image is malformed',
    'malformed database schema (storage)',
  ]) {
    mockDisk.fault = fault;
    expect(await preferences.getItem('theme')).toBeNull();
    expect(await preferences.getAllKeys()).not.toContain('theme');
  }
  mockDisk.fault = 'unable to open database file';
  await expect(preferences.getItem('theme')).rejects.toThrow();
});
