import { useEffect, useRef } from 'react';
import { useScreenSize } from '@/ui/layout/screenSize';
import type { AppVideoController } from './AppVideoController';
import { openVideoFullscreen } from './videoHooks';

/** Turning the device to landscape opens the page, once for each turn. */
export function FullscreenOnLandscape({ controller }: { controller: AppVideoController }): null {
  const { width, height } = useScreenSize();
  const isPortrait = width <= height;
  const wasPortrait = useRef(isPortrait);
  useEffect(() => {
    if (isPortrait === wasPortrait.current) return;
    wasPortrait.current = isPortrait;
    if (!controller.isActive.peek()) return;
    if (isPortrait) controller.isFullscreen.set(false);
    else if (!controller.isFullscreen.peek()) openVideoFullscreen(controller);
  }, [isPortrait, controller]);
  return null;
}
