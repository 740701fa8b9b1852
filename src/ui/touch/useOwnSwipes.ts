import type { RefObject } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

export interface SwipeOptions {
  scrollersFirst?: boolean;
}

/** Only browsers have ideas of their own about a finger that the app follows. */
export function useOwnSwipes(
  _box: RefObject<ViewElement | null>,
  _isOwn: () => boolean,
  _options?: SwipeOptions,
): void {}
