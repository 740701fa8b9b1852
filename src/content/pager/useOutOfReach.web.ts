import { type ComponentRef, type RefObject, useLayoutEffect, useRef } from 'react';
import type { View } from 'react-native';

/** Keeps the keyboard out of a view that is not in sight. */
export function useOutOfReach(isOut: boolean): RefObject<ComponentRef<typeof View> | null> {
  const box = useRef<ComponentRef<typeof View> | null>(null);
  useLayoutEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    if (element) element.inert = isOut;
  }, [isOut]);
  return box;
}
