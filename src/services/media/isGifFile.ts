import { AppLogger } from '@/core/logger';
import type { GalleryAsset } from '@/platform/gallery';

const logger = new AppLogger('MediaPicker');
const SIGNATURES = ['GIF87a', 'GIF89a'];

/** Its first letters tell: the rest of a large picture need not be read. */
export async function isGifFile(
  asset: Pick<GalleryAsset, 'name' | 'firstBytes'>,
): Promise<boolean> {
  if (asset.name && !/\.gif$/i.test(asset.name)) return false;
  try {
    return SIGNATURES.includes(String.fromCharCode(...(await asset.firstBytes(6))));
  } catch (error) {
    logger.severe('Failed to check if file was a GIF.', error);
    return false;
  }
}
