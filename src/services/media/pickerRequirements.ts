import type { GalleryAsset, PickableKind, PictureSize } from '@/platform/gallery';

export type MediaPickerFileType = PickableKind;

/** The files that the caller can use. A bound that is left out bounds nothing. */
export interface MediaPickerOptions {
  /** In bytes. */
  maxFilesize?: number;
  /** Of videos, in seconds. */
  minDuration?: number;
  maxDuration?: number;
  /** In pixels. */
  minHeight?: number;
  maxHeight?: number;
  minWidth?: number;
  maxWidth?: number;
  /** Width over height. */
  minAspectRatio?: number;
  maxAspectRatio?: number;
}

type Measures = Pick<GalleryAsset, 'kind' | 'width' | 'height' | 'duration'>;

const isBelow = (value: number, bound: number | undefined) => bound !== undefined && value < bound;
const isAbove = (value: number, bound: number | undefined) => bound !== undefined && value > bound;

/** The size that a picture is scaled down to, or null when it is small enough as it is. */
export function fitWithinMaxSize(
  { width, height }: PictureSize,
  { maxWidth = width, maxHeight = height }: MediaPickerOptions,
): PictureSize | null {
  if (maxWidth >= width && maxHeight >= height) return null;
  const scale = Math.min(maxWidth / width, maxHeight / height);
  return { width: width * scale, height: height * scale };
}

/** Why an item can't be chosen, in the words that its tile shows. */
export function missedRequirements(
  asset: Measures,
  isGif: boolean,
  options: MediaPickerOptions,
): string[] {
  return [
    missedSize(asset, isGif, options),
    missedRatio(asset, options),
    asset.kind === 'video' ? missedLength(asset, options) : null,
  ].filter((text) => text !== null);
}

function missedSize(asset: Measures, isGif: boolean, options: MediaPickerOptions) {
  const isTooSmall = ({ width, height }: PictureSize) =>
    isBelow(width, options.minWidth) || isBelow(height, options.minHeight);
  if (isTooSmall(asset)) return 'Dimensions too small';
  // A GIF is never scaled; anything else only counts as too large when it would end up too small.
  const scaled = isGif ? null : fitWithinMaxSize(asset, options);
  const isTooLarge = isGif
    ? isAbove(asset.width, options.maxWidth) || isAbove(asset.height, options.maxHeight)
    : scaled !== null && isTooSmall(scaled);
  return isTooLarge ? 'Dimensions too large' : null;
}

function missedRatio({ width, height }: Measures, options: MediaPickerOptions) {
  if (width < 1 || height < 1) return null;
  if (isBelow(width / height, options.minAspectRatio)) return 'Ratio too small';
  return isAbove(width / height, options.maxAspectRatio) ? 'Ratio too large' : null;
}

function missedLength({ duration }: Measures, options: MediaPickerOptions) {
  if (isBelow(duration, options.minDuration)) return 'Length too short';
  return isAbove(duration, options.maxDuration) ? 'Length too long' : null;
}

export const isLargerThan = async (asset: GalleryAsset, bytes: number): Promise<boolean> =>
  (await asset.size()) > bytes;
