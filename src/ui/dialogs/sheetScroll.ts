import { createContext, useContext } from 'react';
import { Animated } from 'react-native';
import { Ref } from '@/core/ref';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';

/** Whether the scrollers of a sheet may scroll: until it is open, a drag makes it grow instead. */
export const SheetScrollContext = createContext(new Ref(true));

export const useMayScroll = (): boolean => useRefValue(useContext(SheetScrollContext));

interface SheetPlace {
  /** How far the sheet lies below where it is fully open. */
  offset: Animated.Value;
  /** The same while nobody drags it: so much of its end is out of view. */
  restAt: number;
  /** How much of the screen the system's bar takes below its content. */
  below: number;
}

export const SheetPlaceContext = createContext<SheetPlace>({
  offset: new Animated.Value(0),
  restAt: 0,
  below: 0,
});

/** How much of the sheet's end lies below the screen until it is dragged open. */
export const useHiddenSheetEnd = (): number => useContext(SheetPlaceContext).restAt;
