import { useScreenSize } from './screenSize';

/** Whether the app's frame is wider than high. A browser's keyboard lies over it. */
export function useIsLandscape(): boolean {
  const { width, height } = useScreenSize();
  return width > height;
}
