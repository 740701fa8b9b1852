import type { RefObject } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** Only browsers have ideas of their own about a finger that the app follows. */
export function useOwnSwipes(_box: RefObject<ViewElement | null>, _isOwn: () => boolean): void {}
