/*
 * Opens a sheet that shows a loading view at first, looks up the thread that holds the linked
 * comment, and swaps that thread in when it arrives. If the lookup fails, the user sees the error
 * and the sheet's own route is closed, so that the loading view doesn't stay up for good.
 */
import { useEffect, useState } from 'react';
import { showErrorGrowl } from '@/core/errors';
import { useRoute } from '@/routes/back';
import { closeRoute } from '@/routes/pushRoute';
import {
  type CommentOwner,
  findLinkedThread,
  type LinkedThread,
} from '@/services/comments/linkedComment';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { LoadingView } from '@/ui/states/LoadingPage';
import { ThreadView } from './ThreadView';

/** Opens the thread of a comment that a link points to. */
export const openLinkedCommentSheet = (commentId: number, owner: CommentOwner): Promise<unknown> =>
  showAppSheet(`AsyncCommentList-${commentId}`, () => (
    <LinkedThreadView commentId={commentId} owner={owner} />
  ));

function LinkedThreadView({ commentId, owner }: { commentId: number; owner: CommentOwner }) {
  const [thread, setThread] = useState<LinkedThread | null>(null);
  const route = useRoute();
  useEffect(() => {
    // Cleared by the cleanup below, so a lookup that settles after the sheet is gone, or after its
    // inputs changed, neither sets state nor closes a route.
    let isOpen = true;
    findLinkedThread(commentId, owner).then(
      (found) => isOpen && setThread(found),
      (error) => {
        if (!isOpen) return;
        showErrorGrowl(error);
        closeRoute(route);
      },
    );
    return () => {
      isOpen = false;
    };
  }, [commentId, owner, route]);
  return thread ? <ThreadView {...thread} linkedId={commentId} /> : <LoadingView />;
}
