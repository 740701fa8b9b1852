import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import type { CommentResource } from '@/services/comments/CommentStore';
import { hasCommentsOpen } from '@/services/comments/commentRights';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import type { AppZoomableController } from '@/ui/media/AppZoomableController';

interface CommentsOptions {
  /** Shows this one's thread, and not all comments. */
  comment?: Ref<Comment>;
  /** A picture or video that stays in view above them. */
  below?: AppZoomableController | null;
}

type ShowComments = (resource: CommentResource, options?: CommentsOptions) => unknown;

export const showComments = defineHook<ShowComments>('showComments');

/** Opens the comments of a post or a game, or the shouts to a user. */
export const openComments: ShowComments = (resource, options) => {
  if (hasCommentsOpen(resource)) return showComments(resource, options);
  return showGrowlSnackbar('error', { message: 'Comments are disabled for this content.' });
};
