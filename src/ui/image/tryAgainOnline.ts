import type { SyntheticEvent } from 'react';
import { ConnectivityService } from '@/services/device/ConnectivityService';

/**
 * What a browser's bare picture does when it can't be had: it shows nothing, in place of the
 * browser's mark for it, and is fetched once the device is online again.
 */
export function tryAgainOnline({ currentTarget: image }: SyntheticEvent<HTMLImageElement>): void {
  const { src } = image;
  if (!src) return;
  image.removeAttribute('src');
  const stop = ConnectivityService.instance.whenBackOnline(() => {
    stop();
    // It may show another one by now.
    if (!image.src) image.src = src;
  });
}
