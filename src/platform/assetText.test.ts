/*
 * Checks that `readAssetText` gets a real file before it reads, with mocks for the asset and the
 * file system.
 */
import { readAssetText } from './assetText';

/**
 * Jest lets a hoisted mock factory use outer variables whose names begin with `mock`.
 */
const mockCopied = { 'file:///cache/cat.svg': '<svg/>' } as Record<string, string>;

jest.mock('expo-asset', () => ({
  // As a build for Android's store gives it: the name of a resource.
  Asset: {
    fromModule: () => ({
      uri: 'assets_cat',
      localUri: 'assets_cat',
      downloaded: true,
      // Copies only once `downloaded` was set to false; otherwise the resource's name would be
      // read and give undefined.
      async downloadAsync() {
        if (!this.downloaded) this.localUri = 'file:///cache/cat.svg';
      },
    }),
  },
}));

jest.mock('expo-file-system', () => ({
  File: class {
    text: () => Promise<string | undefined>;
    constructor(uri: string) {
      this.text = async () => mockCopied[uri];
    }
  },
}));

test('a drawing that Android keeps as a resource is copied before it is read', async () => {
  expect(await readAssetText(1)).toBe('<svg/>');
});
