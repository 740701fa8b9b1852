import { EmberlitPost, Game, type User } from '@/models';
import { hasPermissions } from '@/models/permissions';
import { isCurrentUser, signedInUser } from '@/models/signedInUser';
import type { CommentResource, CommentStore } from './CommentStore';

/** Whose the post, the game or the profile is. A tracked read, like all below. */
const ownerOf = (resource: CommentResource): User => {
  const held = resource.value;
  if (held instanceof EmberlitPost) return held.displayUser.value;
  return held instanceof Game ? held.developer.value : held;
};

/** Whether the user may vote and react there: nobody does across a block. */
export const mayInteractWith = (resource: CommentResource): boolean =>
  signedInUser.value !== null && ownerOf(resource).isUnblocked;

/** Whether there are comments at all. */
export function hasCommentsOpen(resource: CommentResource): boolean {
  const held = resource.value;
  if (held instanceof EmberlitPost) return held.commentsEnabled;
  return held instanceof Game ? held.commentsEnabled : held.shoutsEnabled;
}

/** Whether the user may write there. */
export function mayCommentOn(resource: CommentResource): boolean {
  const held = resource.value;
  const isInvited = !(held instanceof EmberlitPost) || held.canComment;
  return isInvited && hasCommentsOpen(resource) && mayInteractWith(resource);
}

/** Whether the user looks after the comments there: as the owner, or as a collaborator. */
export function mayModerateComments(
  store: CommentStore,
  kinds: readonly ('comments' | 'community-comments')[],
): boolean {
  const owner = store.resourceOwner.value?.value;
  if (owner && isCurrentUser(owner)) return true;
  return store.collaborators.value.some(({ value: collaborator }) => {
    const isMe = isCurrentUser({ id: collaborator.userId });
    return isMe && hasPermissions(collaborator, { required: kinds, any: true });
  });
}
