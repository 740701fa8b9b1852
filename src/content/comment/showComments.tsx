import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { type CommentResource, CommentStore } from '@/services/comments/CommentStore';
import { CommentsView } from './CommentsView';
import { openCommentThread, showBesidePage } from './openCommentThread';

/** Shows all comments of a post, a game or a user, or the thread of one of them. */
export function showComments(resource: CommentResource, comment?: Ref<Comment>): void {
  const store = new CommentStore(resource);
  const { typeName, id } = resource.peek();
  if (comment) openCommentThread(store, comment);
  else showBesidePage(`${typeName}CommentList-${id}`, () => <CommentsView store={store} />);
}
