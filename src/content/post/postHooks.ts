import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

type ForPost = (post: Ref<EmberlitPost>) => unknown;

export const showPostComments = defineHook<ForPost>('showPostComments');

/** Lets the user put a sticker on a post. */
export const placeSticker = defineHook<ForPost>('placeSticker');

export function openComments(post: Ref<EmberlitPost>): unknown {
  if (post.peek().commentsEnabled) return showPostComments(post);
  return showGrowlSnackbar('error', { message: 'Comments are disabled for this content.' });
}
