import { type RefObject, useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

interface ReachableBox {
  ref: RefObject<ViewElement | null>;
  collapsable?: boolean;
}

/**
 * The props of a box that is out of reach at times. Phones take what is hidden from a screen reader
 * out of reach by themselves. But hidden or not, the box has to be a view of its own there: else all
 * in it leaves the window for a moment with each change, and loses the keyboard or the finger.
 */
export function useOutOfReach(_isOut: boolean): ReachableBox {
  return { ref: useRef(null), collapsable: false };
}
