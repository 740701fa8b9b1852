import type { RefObject } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** Where a finger came down, and how far it has gone since. */
export interface Swipe {
  startX: number;
  dx: number;
  dy: number;
}

export interface SwipeOptions {
  scrollersFirst?: boolean;
}

/** Only browsers have ideas of their own about a finger that the app follows. */
export function useOwnSwipes(
  _box: RefObject<ViewElement | null>,
  _isOwn: (swipe: Swipe) => boolean,
  _options?: SwipeOptions,
): void {}
