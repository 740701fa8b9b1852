import type { Field } from './store/fields';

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
  const width = Math.trunc(Math.max(100, screen.width));
  const height = Math.trunc(Math.max(100, screen.height));
  const webp = url.replace('.jpg', '.webp');
  return BOX.test(webp)
    ? webp.replace(BOX, `/${width}x${height}/`)
    : webp.replace(WIDTH, `/${width}/`);
}

export const sizedImage: Field<string> = {
  accepts: (value) => typeof value === 'string',
  read: (value) => sizedImageUrl(value as string),
  empty: () => '',
};
