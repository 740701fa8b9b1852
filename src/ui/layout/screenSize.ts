import { Dimensions } from 'react-native';
import { Ref } from '@/core/ref';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';

export interface ScreenSize {
  width: number;
  height: number;
}

const { width, height } = Dimensions.get('window');

/** The size of the frame that the app is drawn in: in a wide browser that is not the window. */
const screenSize = new Ref<ScreenSize>({ width, height });

export function setScreenSize(size: ScreenSize): void {
  const held = screenSize.peek();
  if (size.width !== held.width || size.height !== held.height) screenSize.set(size);
}

/** How far from the window's left edge the frame begins: it stands in the middle. */
export const screenLeft = (): number =>
  (Dimensions.get('window').width - screenSize.peek().width) / 2;

export const screenLogicalSize = (): ScreenSize => screenSize.peek();
export const useScreenSize = (): ScreenSize => useRefValue(screenSize);
export const onScreenSizeChange = (listener: () => void) => screenSize.addListener(listener);

export function isScreenUpright(): boolean {
  const { width, height } = screenSize.peek();
  return width <= height;
}
