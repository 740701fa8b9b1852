import { useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { showTooltip } from './tooltip';

/** For something that can be tapped by itself: `tell` shows a bubble at the view of `anchor`. */
export function useTooltip() {
  const anchor = useRef<ViewElement>(null);
  const tell = (message: string) =>
    anchor.current?.measureInWindow((x, y, width, height) =>
      showTooltip(message, { x, y, width, height }),
    );
  return { anchor, tell };
}
