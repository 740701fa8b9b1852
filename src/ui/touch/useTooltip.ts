import { useRef } from 'react';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { showTooltip, type TooltipOptions } from './tooltip';

/** For something that can be tapped by itself: `tell` shows a bubble at the view of `anchor`. */
export function useTooltip() {
  const anchor = useRef<ViewElement>(null);
  const tell = (message: string, options?: TooltipOptions) =>
    anchor.current?.measureInWindow((x, y, width, height) =>
      showTooltip(message, { x, y, width, height }, options),
    );
  return { anchor, tell };
}
