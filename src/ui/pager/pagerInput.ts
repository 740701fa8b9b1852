import type { RefObject } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

export interface PagerInput {
  isVertical: boolean;
  isEnabled: boolean;
  turn: (by: 1 | -1) => void;
}

/** Only browsers have more than fingers to turn pages with. */
export function usePagerInput(_box: RefObject<ViewElement | null>, _input: PagerInput): void {}
