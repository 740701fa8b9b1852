import { useSyncExternalStore } from 'react';
import { Dimensions } from 'react-native';
import { isLargeScreen } from '@/platform/orientation';

const isLandscape = () => {
  const { width, height } = Dimensions.get('screen');
  return width > height && !isLargeScreen();
};

function listen(onChange: () => void) {
  const subscription = Dimensions.addEventListener('change', onChange);
  return () => subscription.remove();
}

/** How a phone is held. The app's own frame would say so too, but a keyboard makes that lower. */
export const useIsLandscape = (): boolean => useSyncExternalStore(listen, isLandscape);
