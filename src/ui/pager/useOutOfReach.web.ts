import { useLayoutEffect, useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

/** Keeps the keyboard out of a view that is not in sight. */
export function useOutOfReach(isOut: boolean) {
  const box = useRef<ViewElement | null>(null);
  useLayoutEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    if (element) element.inert = isOut;
  }, [isOut]);
  return { ref: box };
}
