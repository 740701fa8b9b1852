import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';

type ForPost = (post: Ref<EmberlitPost>) => unknown;

/** Lets the user put a sticker on a post. */
export const placeSticker = defineHook<ForPost>('placeSticker');
