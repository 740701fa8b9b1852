import { readLate } from './store/fields';

export interface PixelSize {
  width: number;
  height: number;
}

let screenPixelSize = (): PixelSize => ({ width: 1100, height: 2400 });

/** Tells how many pixels the screen has, its shorter side first. Asked for every address. */
export function setScreenPixelSize(read: () => PixelSize): void {
  screenPixelSize = read;
}

const BOX = /\/\d+x\d+\//;
const WIDTH = /\/\d+\//;

/**
 * The site puts the size of a picture into its address. This asks for the one that fits the screen,
 * and for WebP in place of JPEG.
 */
export function sizedImageUrl(url: string | null, screen: PixelSize = screenPixelSize()): string {
  if (!url) return '';
  const webp = url.replace('.jpg', '.webp');
  const box = BOX.exec(webp);
  const segment = box ?? WIDTH.exec(webp);
  if (!segment) return webp;
  const width = Math.trunc(Math.max(100, screen.width));
  const size = box ? `${width}x${Math.trunc(Math.max(100, screen.height))}` : width;
  const end = segment.index + segment[0].length;
  return `${webp.slice(0, segment.index)}/${size}/${webp.slice(end)}`;
}

/** More would be too much for the memory of a phone. */
const LARGEST_SIDE = 4000;

/** For a picture that is enlarged: as many pixels as it has. Null when the screen shows them all. */
export function closeUpUrl(url: string, { width, height }: PixelSize): string | null {
  const screen = screenPixelSize();
  if (width <= screen.width && height <= screen.height) return null;
  const side = (pixels: number) => Math.min(Math.ceil(pixels / 100) * 100, LARGEST_SIDE);
  const closeUp = sizedImageUrl(url, { width: side(width), height: side(height) });
  return closeUp === url ? null : closeUp;
}

export const sizedImage = readLate<string>({
  accepts: (value) => typeof value === 'string',
  read: (value) => sizedImageUrl(value as string),
  empty: () => '',
});
