import type { MediaItem } from '@/models';

/** A picture that moves would stand still at the server that fits pictures to the screen. */
export const pictureAddress = (item: MediaItem): string =>
  item.isAnimated || !item.mediaserverUrl ? item.imgUrl : item.mediaserverUrl;
