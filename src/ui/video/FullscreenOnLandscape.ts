import { useEffect } from 'react';
import { isScreenUpright, onScreenSizeChange } from '@/ui/layout/screenSize';
import type { AppVideoController } from './AppVideoController';
import { openVideoFullscreen } from './videoHooks';

/** Turning the device to landscape opens the page, once for each turn. */
export function FullscreenOnLandscape({ controller }: { controller: AppVideoController }): null {
  useEffect(() => {
    let wasUpright = isScreenUpright();
    // Phones may draw nothing anew of a page that is covered, which would miss the turn back.
    return onScreenSizeChange(() => {
      const isUpright = isScreenUpright();
      const hasTurnedAcross = wasUpright && !isUpright;
      wasUpright = isUpright;
      const isShown = controller.isActive.peek() && !controller.isFullscreen.peek();
      if (hasTurnedAcross && isShown) openVideoFullscreen(controller);
    });
  }, [controller]);
  return null;
}
