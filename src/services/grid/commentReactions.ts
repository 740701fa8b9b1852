/*
 * Applies live changes in reaction counts to comments that the app already holds. Each event names
 * a comment and carries a list of deltas, which are parsed and applied one after another.
 */
import { AppLogger } from '@/core/logger';
import { getPayloadList } from '@/core/payload';
import { Comment, findRef } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { applyRealtimeUpdate } from '@/models/emojiReactions';
import { parseReactionCountDeltas } from '@/models/reactions';
import type { GridService } from '@/realtime/grid/service';

const logger = new AppLogger('Grid');

/** Keeps the reactions to the comments that somebody looks at as they are on the site. */
export function followCommentReactions(grid: GridService): void {
  // An event for a comment that isn't found is logged and dropped. With nobody signed in, the user
  // id passed on is 0.
  grid.onCommentEvent('update-reactions', ({ comment_id, deltas }) => {
    const comment = findRef(Comment, comment_id)?.peek();
    logger.fine('[CommentChannel] Updating reactions for model.', { has_model: Boolean(comment) });
    if (!comment) return;
    const userId = currentUserRef.peek()?.peek().id ?? 0;
    for (const delta of parseReactionCountDeltas(getPayloadList(deltas))) {
      applyRealtimeUpdate(comment, delta, userId);
    }
  });
}
