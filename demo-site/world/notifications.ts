/*
 * Stores notifications and turns them into JSON for the person who reads them. A notification
 * holds references of kind and id for its sender and target, and these are looked up only when it
 * is read, so they show the present state of the record. What happened is kept as a function
 * instead, since a like or a mention may have no record to look up. `notify` is where rows enter
 * `world.notifications`; `notifyOfComment` works out the recipient and then goes through it.
 */
import type { JsonMap } from '../site/requests.ts';
import { commentJson, commentWithContainerJson } from './comments.ts';
import { communityJson } from './communities.ts';
import { gameJson } from './games.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { postJson } from './posts.ts';

/**
 * A pointer without a check: nothing here makes sure that the record exists, and readers get null
 * if it doesn't.
 */
export interface ResourceRef {
  resource: string;
  id: number;
}

export interface Notification {
  id: number;
  /** The user who is told. */
  user_id: number;
  type: string;
  added_on: number;
  viewed_on: number | null;
  /**
   * Not always a person: a community or a post can be the sender, and null means nobody.
   */
  from: ResourceRef | null;
  to: ResourceRef | null;
  /** The thing that the event made: the comment, the like, the trophy … */
  action: ResourceRef & { model: (viewer: User) => JsonMap | null };
}

/** The list leaves out what has a place of its own. */
export const isListed = ({ type }: Notification): boolean =>
  type !== 'friendship-request' && type !== 'post-add';

/** Anything that other records point to by its kind and id. */
function resourceJson(world: World, ref: ResourceRef | null, viewer?: User): JsonMap | null {
  if (!ref) return null;
  const { resource, id } = ref;
  // Gives false for another kind and undefined for a missing record. Both fall through to the next
  // kind, and to null at the end.
  const user = resource === 'User' && world.users.get(id);
  if (user) return userJson(world, user, viewer);
  const game = resource === 'Game' && world.games.get(id);
  if (game) return gameJson(world, game, viewer);
  const post = resource === 'Emberlit_Post' && world.posts.get(id);
  if (post) return postJson(world, post, viewer);
  const community = resource === 'Community' && world.communities.get(id);
  if (community) return communityJson(world, community, viewer);
  const comment = resource === 'Comment' && world.comments.get(id);
  // Told together with what it was written on, unlike the comment in `notifyOfComment`.
  if (comment) return commentWithContainerJson(world, comment, viewer);
  return null;
}

/**
 * The viewer is handed on to all three models, so what lies between the viewer and the people in
 * them comes out right.
 */
export function notificationJson(world: World, row: Notification, viewer: User): JsonMap {
  const { from, to, action } = row;
  return {
    id: row.id,
    user_id: row.user_id,
    type: row.type,
    added_on: row.added_on,
    viewed_on: row.viewed_on,
    scroll_id: String(row.id),
    from_resource: from?.resource ?? '',
    from_resource_id: from?.id ?? null,
    from_resource_model: resourceJson(world, from, viewer),
    action_resource: action.resource,
    action_resource_id: action.id,
    action_resource_model: action.model(viewer),
    to_resource: to?.resource ?? null,
    to_resource_id: to?.id ?? null,
    to_resource_model: resourceJson(world, to, viewer),
  };
}

/** Tells somebody about something; nobody is told about their own deeds. */
export function notify(
  world: World,
  row: Omit<Notification, 'id' | 'viewed_on'> & { viewed_on?: number },
): Notification | undefined {
  // Only a sender of the kind 'User' is compared, because a post or a game may have the same
  // number as the person. The check comes before `newId`, so a dropped row uses up no id.
  if (row.from?.resource === 'User' && row.from.id === row.user_id) return undefined;
  // The id comes last so that nothing in the row can replace it. Callers get the stored object
  // itself and may go on changing it.
  const notification = { viewed_on: null, ...row, id: world.newId() };
  world.notifications.set(notification.id, notification);
  return notification;
}

export function notifyOfComment(world: World, commentId: number) {
  const comment = world.comments.get(commentId);
  if (!comment) return;
  const parent = world.comments.get(comment.parent_id);
  const { resource, resource_id } = comment;
  const owner = world.ownerOf(resource, resource_id);
  // One person is told, not two: if B replies to A's comment on C's post, A hears of it and C
  // doesn't. Without a parent it is C, the owner.
  const told = parent ? parent.user_id : owner?.id;
  // No parent and no owner means that there is nobody to tell.
  if (told === undefined) return;
  return notify(world, {
    user_id: told,
    type: parent ? 'comment-add' : 'comment-add-object-owner',
    added_on: comment.posted_on,
    from: { resource: 'User', id: comment.user_id },
    to: { resource, id: resource_id },
    action: {
      resource: 'Comment',
      id: comment.id,
      // Made anew at each reading, from the comment that was found above.
      model: (viewer) => commentJson(world, comment, viewer),
    },
  });
}
