import type { ImageSource } from 'expo-image';

/**
 * The value that `require` gives for a picture: a number on phones, an address or a source in
 * browsers.
 */
export type AssetSource = ImageSource | string | number;

/** Where a browser finds it. */
export const assetAddress = (source: AssetSource): string =>
  typeof source === 'object' ? (source.uri ?? '') : String(source);
