import { defineHook } from '@/core/hook';
import type { StickerPlacementScope } from '../sticker/placing/StickerScope';

/** Lets the user put stickers on what a page shows; resolves when they are done. */
export const placeSticker =
  defineHook<(scope: StickerPlacementScope) => Promise<void>>('placeSticker');
