import { type ComponentRef, type RefObject, useRef } from 'react';
import type { View } from 'react-native';

/** Phones take what is hidden from a screen reader out of reach by themselves. */
export function useOutOfReach(_isOut: boolean): RefObject<ComponentRef<typeof View> | null> {
  return useRef(null);
}
