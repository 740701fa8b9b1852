import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { UserStickerPack } from '@/models';

/** Shows how a pack is opened; resolves when it is closed. */
export const openStickerPack =
  defineHook<(pack: Ref<UserStickerPack>) => Promise<void>>('openStickerPack');
