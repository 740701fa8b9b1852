import { type RefObject, useEffect, useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/**
 * Keeps the browser out of swipes that the app follows by itself, while `isOwn` holds. Otherwise it
 * goes on with them after the finger has left: it scrolls what it finds, and swallows the next taps.
 */
export function useOwnSwipes(box: RefObject<ViewElement | null>, isOwn: () => boolean): void {
  const latest = useRef(isOwn);
  latest.current = isOwn;
  useEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    const onMove = (event: TouchEvent) => {
      if (event.cancelable && latest.current()) event.preventDefault();
    };
    element?.addEventListener('touchmove', onMove, { passive: false });
    return () => element?.removeEventListener('touchmove', onMove);
  }, [box]);
}
