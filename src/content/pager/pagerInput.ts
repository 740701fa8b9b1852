import { type ComponentRef, type RefObject, useRef } from 'react';
import type { View } from 'react-native';

export interface PagerInput {
  isVertical: boolean;
  isEnabled: boolean;
  turn: (by: 1 | -1) => void;
}

/** Only browsers have more than fingers to turn pages with. */
export function usePagerInput(_input: PagerInput): RefObject<ComponentRef<typeof View> | null> {
  return useRef(null);
}
