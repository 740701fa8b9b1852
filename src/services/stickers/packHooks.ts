import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { UserStickerPack } from '@/models';

type Pack = Ref<UserStickerPack>;

/** The sticker packs of the signed-in user. */
export const ownedPacks = defineHook<() => Promise<readonly Pack[]>>('ownedPacks');

export const addOwnedPack = defineHook<(pack: Pack) => unknown>('addOwnedPack');

/** Shows how a pack is opened; resolves when it is closed. */
export const openStickerPack = defineHook<(pack: Pack) => Promise<void>>('openStickerPack');
