import type { RefObject } from 'react';
import type { SharedValue } from 'react-native-reanimated';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

export interface PagerInput {
  isVertical: boolean;
  isHeld: SharedValue<boolean>;
  /** Whether a wheel and the arrow keys turn the pages. */
  followsKeys: boolean;
  turn: (by: 1 | -1) => void;
}

/** Only browsers have more than fingers to turn pages with, and ideas of their own about those. */
export function usePagerInput(_box: RefObject<ViewElement | null>, _input: PagerInput): void {}
