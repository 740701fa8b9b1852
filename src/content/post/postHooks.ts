import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { showNotYet } from '@/ui/growl/showNotYet';

type Opener = (post: Ref<EmberlitPost>) => unknown;

let comments: Opener = showNotYet;
let stickers: Opener = showNotYet;

/** Comments and stickers bring their own views, and say here how a post opens them. */
export const setCommentsOpener = (open: Opener) => {
  comments = open;
};
export const setStickerPlacement = (place: Opener) => {
  stickers = place;
};

export function openComments(post: Ref<EmberlitPost>): unknown {
  if (post.peek().commentsEnabled) return comments(post);
  return showGrowlSnackbar('error', { message: 'Comments are disabled for this content.' });
}

export const placeSticker: Opener = (post) => stickers(post);
