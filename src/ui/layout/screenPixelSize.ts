import { PixelRatio } from 'react-native';
import { type ScreenSize, screenLogicalSize } from './screenSize';

/**
 * The screen in pixels, its shorter side first. Sides are rounded up to full hundreds: pictures are
 * asked for in that size, and few sizes make for few files on the site.
 */
export function screenPixelSize(
  { width, height } = screenLogicalSize(),
  pixelRatio = PixelRatio.get(),
): ScreenSize {
  const hundreds = (side: number) => Math.ceil((side * pixelRatio) / 100) * 100;
  return {
    width: hundreds(Math.min(width, height)),
    height: hundreds(Math.max(width, height)),
  };
}
