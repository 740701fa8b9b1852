/*
 * Turns a permalink's comment id and owner into a comment store and the id of the thread's first
 * comment. The owner and the comment are read side by side, and both must exist.
 */
import { apiPath, apiRequest } from '@/core/api';
import { ErrorControllerIssue } from '@/core/errors';
import { EmberlitPost, Game, User } from '@/models';
import { type CommentResource, CommentStore } from './CommentStore';
import { fetchSingleComment } from './fetchComment';

/** The post, game or user that a permalink's comment belongs to. */
export type CommentOwner = { post: string } | { game: number } | { user: string };

export interface LinkedThread {
  store: CommentStore;
  rootId: number;
}

/** Finds out in which thread a linked comment stands. */
export async function findLinkedThread(
  commentId: number,
  owner: CommentOwner,
): Promise<LinkedThread> {
  const [resource, comment] = await Promise.all([fetchOwner(owner), fetchSingleComment(commentId)]);
  if (!resource || !comment) throw ErrorControllerIssue.notFound;
  // A linked reply 12 with parent 5 opens thread 5. A comment whose parent is 0 or null is itself
  // the root, hence `||`.
  return { store: new CommentStore(resource), rootId: comment.peek().parentId || commentId };
}

async function fetchOwner(owner: CommentOwner): Promise<CommentResource | null> {
  // The same name limits the answer to one part and then picks it out.
  const read = async (path: string, part: string) =>
    (await apiRequest(path, { data: { _fields: { [part]: true } } }))[part];
  if ('post' in owner) {
    return EmberlitPost.registerNullable(await read(apiPath`/mobile/post/@${owner.post}`, 'post'));
  }
  if ('game' in owner) {
    return Game.registerNullable(await read(apiPath`/mobile/game/${owner.game}`, 'game'));
  }
  return User.registerNullable(await read(apiPath`/mobile/user/@${owner.user}`, 'user'));
}
