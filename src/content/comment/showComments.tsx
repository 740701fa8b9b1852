import { CommentStore } from '@/services/comments/CommentStore';
import { CommentsView } from './CommentsView';
import type { openComments } from './commentHooks';
import { openCommentThread, showBesidePage } from './openCommentThread';

/** Shows all comments of a post, a game or a user, or the thread of one of them. */
export const showComments: typeof openComments = (resource, { comment, below } = {}) => {
  const store = new CommentStore(resource);
  if (comment) return openCommentThread(store, comment);
  // Loads the comments while the view opens.
  void store.list.refresh();
  const { typeName, id } = resource.peek();
  const name = `${typeName}CommentListView-${id}`;
  const render = () => <CommentsView store={store} />;
  return below ? below.open({ name, render }) : showBesidePage(name, render);
};
