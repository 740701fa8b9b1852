import { defineHook } from '@/core/hook';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import type { CommentResource } from '@/services/comments/CommentStore';
import { hasCommentsOpen } from '@/services/comments/commentRights';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

/** With a comment it shows that one's thread. */
type ShowComments = (resource: CommentResource, comment?: Ref<Comment>) => unknown;

export const showComments = defineHook<ShowComments>('showComments');

/** Opens the comments of a post or a game, or the shouts to a user. */
export const openComments: ShowComments = (resource, comment) => {
  if (hasCommentsOpen(resource)) return showComments(resource, comment);
  return showGrowlSnackbar('error', { message: 'Comments are disabled for this content.' });
};
