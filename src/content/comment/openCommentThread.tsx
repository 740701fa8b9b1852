import type { ReactNode } from 'react';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import { currentRouteHasOpenPanes } from '@/routes/RouteTracker';
import type { CommentStore } from '@/services/comments/CommentStore';
import { SystemNavigationService } from '@/services/shell/SystemNavigationService';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { ThreadView } from './ThreadView';

/** Comments open in a sheet, or beside a page that has panes already. */
export function showBesidePage(name: string, draw: () => ReactNode): void {
  const isBeside =
    currentRouteHasOpenPanes() && SystemNavigationService.instance.openSplitNavPane(name, draw);
  if (!isBeside) void showAppSheet(name, draw);
}

/** Shows a comment with its replies, or those among which a reply stands. */
export function openCommentThread(store: CommentStore, comment: Ref<Comment>): void {
  const { id, parentId } = comment.peek();
  const rootId = parentId || id;
  if (parentId === 0) store.threadOf(id, comment);
  showBesidePage(`CommentListThread-${rootId}`, () => (
    <ThreadView store={store} rootId={rootId} linkedId={id} />
  ));
}
