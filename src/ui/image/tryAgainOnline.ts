import type { SyntheticEvent } from 'react';
import { ConnectivityService } from '@/services/device/ConnectivityService';

const NOTHING = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

/**
 * What a browser's bare picture does when it can't be had: it shows nothing, in place of the
 * browser's frame for it, and is fetched once the device is online again.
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
