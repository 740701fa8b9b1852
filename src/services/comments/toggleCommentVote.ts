import { trackEvent } from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { changeOptimistically } from '@/core/optimisticChange';
import { checkPayloadSuccess } from '@/core/payload';
import { Ref } from '@/core/ref';
import { Comment, CommentVote } from '@/models';
import { LIKE, type Vote } from '@/models/comment';
import type { CommentResource } from './CommentStore';
import { fetchSingleComment } from './fetchComment';

/** Votes, or takes the same vote back. Shows it at once; a refused request's error is thrown. */
export async function toggleCommentVote(
  comment: Ref<Comment>,
  resource: CommentResource,
  vote: Vote,
): Promise<void> {
  const { id } = comment.peek();
  const read = () => comment.peek().userVote.peek()?.kind ?? null;
  const isRemoval = read() === vote;
  const wanted = isRemoval ? null : vote;
  const track = (suffix: '' | '_fail') =>
    trackEvent(`comment_${vote === LIKE ? 'like' : 'dislike'}${suffix}`, {
      toggled: isRemoval,
      resource_type: resource.peek().typeName,
    });
  const send = async () => {
    const path = isRemoval
      ? apiPath`/comments/votes/remove/${id}`
      : apiPath`/comments/votes/add/${id}/${vote}`;
    const answer = await apiRequest(path, { data: { timestamp: Date.now() } });
    // The site has a newer vote already, and the newest is what is shown.
    if (answer.notProcessed === true) return read();
    checkPayloadSuccess(answer);
    // An answer that a newer vote has overtaken tells of the past.
    if (read() === wanted) Comment.registerNullable(answer.comment);
    return wanted;
  };
  try {
    await changeOptimistically(comment.peek(), 'vote', {
      read,
      to: wanted,
      show: (value) =>
        comment.update((held) => {
          held.showVote(new Ref(value === null ? null : provisionalVote(id, value)));
          return held;
        }),
      send,
      reread: () => fetchSingleComment(id),
    });
    track('');
  } catch (error) {
    track('_fail');
    throw error;
  }
}

const provisionalVote = (commentId: number, vote: number): CommentVote =>
  CommentVote.fromJson({
    id: 0,
    comment_id: commentId,
    user_id: 0,
    vote,
    posted_on: Date.now(),
  });
