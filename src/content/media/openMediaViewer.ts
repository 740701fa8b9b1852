import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';

/** Shows a picture over the whole screen; resolves when it is closed. */
export const openMediaViewer =
  defineHook<(item: Ref<MediaItem>) => Promise<unknown>>('openMediaViewer');
