import { useEffect, useRef } from 'react';
import { useScreenSize } from '@/ui/layout/screenSize';
import type { AppVideoController } from './AppVideoController';

type FullscreenOpener = (controller: AppVideoController) => void;

let openPage: FullscreenOpener | null = null;

/** Whoever has the full-screen page says how a video gets there. */
export function setVideoFullscreenOpener(open: FullscreenOpener): void {
  openPage = open;
}

/** The video keeps running while the page takes it over. */
export function openVideoFullscreen(controller: AppVideoController): void {
  if (!openPage) return;
  controller.isFullscreen.set(true);
  controller.handoverPending = true;
  openPage(controller);
}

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
