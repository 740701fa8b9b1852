import { type RefObject, useEffect, useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { Grip, GripListener } from './grip';

/** A hundred points of the wheel, which is one notch of a mouse, enlarge by a quarter. */
const STRENGTH = Math.log(1.25) / 100;
/** When no further turn comes, the fingers have left the trackpad. */
const END_MS = 200;

/**
 * Hears of pinches over a trackpad, which come as turns of the wheel with Ctrl held. Where nothing
 * scrolls, the wheel alone does the same.
 */
export function usePinchWheel(
  box: RefObject<ViewElement | null>,
  listener: GripListener,
  { takesPlainWheel = false } = {},
): void {
  const latest = useRef(listener);
  latest.current = listener;
  useEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    if (!element) return;
    let grip: Grip | null = null;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const end = () => {
      grip = null;
      latest.current.onRelease();
    };
    const onWheel = (event: WheelEvent) => {
      if (!event.ctrlKey && !takesPlainWheel) return;
      // Or else the browser enlarges the whole page.
      event.preventDefault();
      const { left, top } = element.getBoundingClientRect();
      const fingers = event.ctrlKey ? 2 : 0;
      const middle = { fingers, x: event.clientX - left, y: event.clientY - top };
      if (!grip) latest.current.onGrab?.();
      const before = grip ?? { ...middle, scale: 1 };
      grip = { ...middle, scale: before.scale * Math.exp(-event.deltaY * STRENGTH) };
      latest.current.onMove(grip, before);
      clearTimeout(timer);
      timer = setTimeout(end, END_MS);
    };
    element.addEventListener('wheel', onWheel, { passive: false });
    return () => {
      element.removeEventListener('wheel', onWheel);
      clearTimeout(timer);
    };
  }, [box, takesPlainWheel]);
}
