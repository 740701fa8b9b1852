/*
 * Asks the site for the user's comments on a resource, or for the children of one thread when a
 * parent is given, and keeps those that pass the caller's test. The answer is registered first, so
 * callers get refs to models.
 */
import { apiPath, apiRequest } from '@/core/api';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { Comment } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import type { CommentResource } from './CommentStore';

interface Wanted {
  resource: CommentResource;
  parent?: Ref<Comment>;
  matches: (comment: Comment) => boolean;
}

/** Looks on the site for comments that the user may have written there. */
export async function findOwnComments(wanted: Wanted): Promise<Ref<Comment>[]> {
  const { resource, parent, matches } = wanted;
  const { typeName, id } = resource.peek();
  const answer = await apiRequest(
    parent
      ? apiPath`/comments/get-thread/${parent.peek().id}`
      : apiPath`/comments/${typeName}/${id}/you`,
  );
  const comments = Comment.registerList(
    getPayloadList(parent ? answer.children : answer.comments),
  ).peek();
  // The author is checked first, so `matches` is never asked about somebody else's comment.
  const isWanted = (comment: Comment) => isCurrentUser(comment.user.peek()) && matches(comment);
  return comments.filter((comment) => isWanted(comment.peek()));
}
