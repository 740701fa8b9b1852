import { useScreenSize } from './screenSize';

/**
 * Whether a phone is held sideways: the app's frame is wider than high, and fingers are what points.
 * A browser's keyboard lies over the frame; a window on a desk may be as low as it likes.
 */
export function useIsLandscape(): boolean {
  const { width, height } = useScreenSize();
  return width > height && matchMedia('(pointer: coarse)').matches;
}
