import { useSyncExternalStore } from 'react';
import { Dimensions } from 'react-native';
import { isLargeScreen } from '@/platform/orientation';

const isWide = (of: 'screen' | 'window') => Dimensions.get(of).width > Dimensions.get(of).height;

/** A small tablet may be held sideways with an upright window, and an upright phone have a low one. */
const isLandscape = () => isWide('screen') && isWide('window') && !isLargeScreen();

function listen(onChange: () => void) {
  const subscription = Dimensions.addEventListener('change', onChange);
  return () => subscription.remove();
}

/** How a phone is held. The app's own frame would say so too, but a keyboard makes that lower. */
export const useIsLandscape = (): boolean => useSyncExternalStore(listen, isLandscape);
