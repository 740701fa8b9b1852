import type { RefObject } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { GripListener } from './grip';

/** Only browsers have a wheel. */
export function usePinchWheel(
  _box: RefObject<ViewElement | null>,
  _listener: GripListener,
  _options?: { takesPlainWheel: boolean },
): void {}
