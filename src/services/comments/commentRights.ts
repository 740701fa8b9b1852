import type { Ref } from '@/core/ref';
import { EmberlitPost, Game, type User } from '@/models';
import { currentUserRef, isCurrentUser } from '@/models/currentUser';
import { hasPermissions } from '@/models/permissions';
// Types only: openComments comes with a browser's first load, and the lists of comments don't.
import type { CommentResource, CommentStore } from './CommentStore';

/** The author of the post, the developer of the game or the user of the profile. A tracked read. */
export function ownerOf(resource: CommentResource): Ref<User> {
  const held = resource.value;
  if (held instanceof EmberlitPost) return held.displayUser;
  return held instanceof Game ? held.developer : (resource as Ref<User>);
}

/** Whether the user may vote and react there: nobody does across a block. A tracked read, like all. */
export const mayInteractWith = (resource: CommentResource): boolean =>
  currentUserRef.value !== null && ownerOf(resource).value.isUnblocked;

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
  if (isCurrentUser(store.resourceOwner.value.value)) return true;
  const own = store.collaborators.value
    .map(({ value: collaborator }) => collaborator)
    .filter(({ userId }) => isCurrentUser({ id: userId }));
  // Only the list of comments brings the collaborators, and a thread can open without one.
  const granted = [...own, ...lookedAfterTogether(store.resource)];
  return granted.some((held) => hasPermissions(held, { required: kinds, any: true }));
}

/** The game and the communities whose moderators look after the comments; `perms` tells what the user may do. */
function lookedAfterTogether(resource: CommentResource): { perms: readonly string[] }[] {
  const held = resource.value;
  if (held instanceof Game) return [held];
  if (!(held instanceof EmberlitPost)) return [];
  const communities = held.communities.value.map(({ value }) => value.community.value);
  return held.game.value ? [held.game.value, ...communities] : communities;
}
