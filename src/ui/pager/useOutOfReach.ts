import { type RefObject, useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** Phones take what is hidden from a screen reader out of reach by themselves. */
export function useOutOfReach(_isOut: boolean): RefObject<ViewElement | null> {
  return useRef(null);
}
