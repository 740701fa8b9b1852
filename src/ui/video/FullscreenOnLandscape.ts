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
    const isShown = controller.isActive.peek() && !controller.isFullscreen.peek();
    if (isPortrait || !isShown) return;
    // The page may have to be fetched, and the phone be turned again meanwhile.
    controller.isFullscreen.set(true);
    openVideoFullscreen(controller);
  }, [isPortrait, controller]);
  return null;
}
