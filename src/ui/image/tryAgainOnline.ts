import type { SyntheticEvent } from 'react';
import { ConnectivityService } from '@/services/device/ConnectivityService';

const NOTHING = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

/**
 * Handles a browser's picture that can't be loaded: hides the browser's broken frame, and loads it
 * again once the device is online.
 */
export function tryAgainOnline({ currentTarget: image }: SyntheticEvent<HTMLImageElement>): void {
  const { src } = image;
  if (src === NOTHING) return;
  image.src = NOTHING;
  const stop = ConnectivityService.instance.whenBackOnline(() => {
    stop();
    // It may show another one by now.
    if (image.src === NOTHING) image.src = src;
  });
}
