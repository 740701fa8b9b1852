import { type RefObject, useLayoutEffect, useRef } from 'react';
import type { ScrollController } from '@/ui/lists/ScrollToTopController';
import type { Scroller } from '@/ui/lists/usePagedScroller';
import type { Fold } from './fold';

interface Places {
  scroller: RefObject<Scroller | null>;
  /** The key of the tab that is shown. */
  tab: string;
  position: ScrollController;
  fold: Fold;
}

/**
 * The scroll position for a tab: where it was left, or its top. At the top, the header stays as far
 * out of view as it is.
 */
export const placeOfTab = (left: number, offset: number, fold: number): number =>
  left > fold ? left : Math.min(offset, fold);

/** Brings the scroller that all tabs share to where the next one was left. */
export function useTabPlaces({ scroller, tab, position, fold }: Places): void {
  const left = useRef(new Map<string, number>()).current;
  const shown = useRef(tab);
  useLayoutEffect(() => {
    if (shown.current === tab) return;
    const offset = fold.scrolled.value;
    left.set(shown.current, offset);
    shown.current = tab;
    const y = placeOfTab(left.get(tab) ?? 0, offset, fold.height);
    position.offset = y;
    const go = () => scroller.current?.scrollTo({ y, animated: false });
    go();
    // A phone's list first makes room for the rows that came.
    const frame = requestAnimationFrame(go);
    return () => cancelAnimationFrame(frame);
  }, [scroller, left, tab, position, fold]);
}
