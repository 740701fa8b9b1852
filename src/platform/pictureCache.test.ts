import type { SQLInputValue } from 'node:sqlite';
import { dropPicturesFetchedBefore, recordFetchedPicture, warmPictures } from './pictureCache';

const mockFiles = new Set<string>();
const mockFetched: string[] = [];
let mockWrites = 0;

jest.mock('expo-sqlite', () => ({
  openDatabaseAsync: async () => {
    const { DatabaseSync } = jest.requireActual<typeof import('node:sqlite')>('node:sqlite');
    const database = new DatabaseSync(':memory:');
    return {
      execAsync: async (sql: string) => database.exec(sql),
      async runAsync(sql: string, ...values: SQLInputValue[]) {
        mockWrites += 1;
        database.prepare(sql).run(...values);
      },
      getAllAsync: async (sql: string, ...values: SQLInputValue[]) =>
        database.prepare(sql).all(...values),
    };
  },
}));

jest.mock('expo-image', () => ({
  Image: {
    prefetch: async (urls: string[]) => {
      mockFetched.push(...urls);
      for (const url of urls) mockFiles.add(`file:///${url}`);
      if (urls.length === 0) await new Promise(() => {});
    },
    getCachePathAsync: async (url: string) => (mockFiles.has(`file:///${url}`) ? `/${url}` : null),
  },
}));

jest.mock('expo-file-system', () => ({
  File: class {
    private readonly uri: string;
    constructor(uri: string) {
      this.uri = uri;
    }
    get exists() {
      return mockFiles.has(this.uri);
    }
    delete() {
      mockFiles.delete(this.uri);
    }
  },
}));

test('pictures go when their time is up, and count anew when they were fetched again', async () => {
  for (const url of ['old', 'renewed', 'new']) mockFiles.add(`file:///${url}`);
  recordFetchedPicture('old', 100);
  recordFetchedPicture('renewed', 100);
  recordFetchedPicture('gone from the cache', 100);
  recordFetchedPicture('renewed', 200);
  recordFetchedPicture('new', 200);

  mockWrites = 0;
  await dropPicturesFetchedBefore(200);
  expect([...mockFiles]).toEqual(['file:///renewed', 'file:///new']);
  // One for what was new, and one for all that was old.
  expect(mockWrites).toBe(2);

  // A dropped picture is forgotten: fetched again later, it isn't dropped by its old date.
  mockFiles.add('file:///old');
  await dropPicturesFetchedBefore(200);
  expect(mockFiles.has('file:///old')).toBe(true);
});

test('pictures fetched ahead go too, by the day on which they were really fetched', async () => {
  mockFiles.clear();
  mockFiles.add('file:///known');
  recordFetchedPicture('known', 100);
  await warmPictures(['known', 'ahead', '']);
  await warmPictures(['known', 'ahead']);
  expect(mockFetched).toEqual(['ahead']);
  await dropPicturesFetchedBefore(200);
  expect([...mockFiles]).toEqual(['file:///ahead']);
  await dropPicturesFetchedBefore(Date.now() + 1);
  expect([...mockFiles]).toEqual([]);
});

test('the pictures of a page are recorded in one go', async () => {
  jest.useFakeTimers();
  mockWrites = 0;
  for (let n = 0; n < 40; n += 1) recordFetchedPicture(`picture ${n}`);
  await jest.advanceTimersByTimeAsync(5000);
  expect(mockWrites).toBe(1);
  jest.useRealTimers();
});
