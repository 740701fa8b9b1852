import type { RefObject } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** How much a turn of the wheel enlarges, and the point of the view that it is about. */
export type PinchWheelListener = (factor: number, x: number, y: number) => void;

/** Only browsers have a wheel. */
export function usePinchWheel(
  _box: RefObject<ViewElement | null>,
  _listener: PinchWheelListener,
): void {}
