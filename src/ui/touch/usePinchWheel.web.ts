import { type RefObject, useEffect, useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { PinchWheelListener } from './usePinchWheel';

/** A hundred points of the wheel, which is one notch of a mouse, enlarge by a quarter. */
const STRENGTH = Math.log(1.25) / 100;

/** Hears of pinches over a trackpad, which come as a turn of the wheel with Ctrl held. */
export function usePinchWheel(
  box: RefObject<ViewElement | null>,
  listener: PinchWheelListener,
): void {
  const latest = useRef(listener);
  latest.current = listener;
  useEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    if (!element) return;
    const onWheel = (event: WheelEvent) => {
      if (!event.ctrlKey) return;
      // Or else the browser enlarges the whole page.
      event.preventDefault();
      const { left, top } = element.getBoundingClientRect();
      const factor = Math.exp(-event.deltaY * STRENGTH);
      latest.current(factor, event.clientX - left, event.clientY - top);
    };
    element.addEventListener('wheel', onWheel, { passive: false });
    return () => element.removeEventListener('wheel', onWheel);
  }, [box]);
}
