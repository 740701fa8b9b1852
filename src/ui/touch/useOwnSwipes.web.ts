import { type RefObject, useEffect, useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { scrollsInside } from './scrollsInside';
import type { Swipe, SwipeOptions } from './useOwnSwipes';

/**
 * Keeps the browser out of swipes that the app follows by itself, while `isOwn` holds. Otherwise the
 * browser goes on with them after the finger has left: it scrolls what it finds, and swallows the next
 * taps. A scroller inside that can still move that way keeps the swipe, unless `scrollersFirst` is off.
 */
export function useOwnSwipes(
  box: RefObject<ViewElement | null>,
  isOwn: (swipe: Swipe) => boolean,
  { scrollersFirst = true }: SwipeOptions = {},
): void {
  const latest = useRef(isOwn);
  latest.current = isOwn;
  useEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    if (!element) return;
    let start = { x: 0, y: 0 };
    const onStart = ({ touches: [touch] }: TouchEvent) => {
      if (touch) start = { x: touch.clientX, y: touch.clientY };
    };
    const onMove = (event: TouchEvent) => {
      const [touch] = event.touches;
      if (!touch || !event.cancelable) return;
      const way = { x: start.x - touch.clientX, y: start.y - touch.clientY };
      if (!latest.current({ startX: start.x, dx: -way.x, dy: -way.y })) return;
      if (scrollersFirst && scrollsInside(event.target, element, way)) return;
      event.preventDefault();
    };
    element.addEventListener('touchstart', onStart, { passive: true });
    element.addEventListener('touchmove', onMove, { passive: false });
    return () => {
      element.removeEventListener('touchstart', onStart);
      element.removeEventListener('touchmove', onMove);
    };
  }, [box, scrollersFirst]);
}
