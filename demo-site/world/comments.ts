/*
 * Holds comments on posts, games and profiles and builds the JSON that clients get for them.
 * commentJson gathers the author, likes, reactions, stickers and replies from the world, and
 * commentWithContainerJson adds the thing that was commented on. The optional viewer decides the
 * personal parts, such as their own vote, and these come out as null or false without one.
 */
import type { JsonMap } from '../site/requests.ts';
import { type Document, documentText } from './documents.ts';
import { gameJson } from './games.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { postJson } from './posts.ts';
import { type StickerCounts, stickerCountsText } from './stickers.ts';

export type CommentTarget = 'Emberlit_Post' | 'Game' | 'User';

export interface Comment {
  id: number;
  parent_id: number;
  resource: CommentTarget;
  resource_id: number;
  user_id: number;
  content: Document;
  posted_on: number;
  modified_on: number | null;
  /** 1 for what everybody sees, 2 for what the site's moderators look at first. */
  status: number;
  is_pinned: boolean;
  /** Likes from people who aren't in this world, so that counts look lived-in. */
  base_votes: number;
  /**
   * Keyed by the id of the voter, so a person has one vote at most. Only a vote of 1 counts as a
   * like; with base_votes 12 and three votes, two of them 1, likesOf gives 14.
   */
  votes: Map<number, { id: number; vote: number; posted_on: number }>;
  reactions: Reactions;
  stickers: StickerCounts;
}

/** The users who reacted, by emoji; the order is that of the first reactions. */
export type Reactions = Map<number, Set<number>>;

export const likesOf = (comment: Comment): number =>
  comment.base_votes + [...comment.votes.values()].filter(({ vote }) => vote === 1).length;

/** The owner of the post, game or profile that was commented on. */
export function ownerOf(world: World, resource: string, id: number): User | undefined {
  if (resource === 'User') return world.users.get(id);
  // Whatever is neither 'User' nor 'Game' is looked up among the posts.
  const owner =
    resource === 'Game' ? world.games.get(id)?.developer_id : world.posts.get(id)?.user_id;
  return owner === undefined ? undefined : world.users.get(owner);
}

export function reactionsJson(world: World, reactions: Reactions, viewer?: User): JsonMap[] {
  // An emoji that the world doesn't know, or whose last user took the reaction back, is dropped
  // here, so empty sets may stay in the map.
  return [...reactions].flatMap(([id, users]) => {
    const emoji = world.emojis.get(id);
    if (!emoji || users.size === 0) return [];
    return [{ ...emoji, count: users.size, did_react: viewer ? users.has(viewer.id) : false }];
  });
}

export function commentVoteJson(comment: Comment, viewer?: User): JsonMap | null {
  const mine = viewer && comment.votes.get(viewer.id);
  return mine && viewer ? { comment_id: comment.id, user_id: viewer.id, ...mine } : null;
}

export function commentJson(world: World, comment: Comment, viewer?: User): JsonMap {
  const author = world.users.get(comment.user_id);
  // Needed for both owner flags below. If the owner can't be found, both are false, since no
  // user_id equals undefined.
  const owner = ownerOf(world, comment.resource, comment.resource_id);
  const subscription = viewer && world.subscriptionTo(viewer.id, 'Comment', comment.id);
  const replies = world.repliesTo(comment);
  return {
    id: comment.id,
    parent_id: comment.parent_id,
    resource: comment.resource,
    resource_id: comment.resource_id,
    votes: likesOf(comment),
    status: comment.status,
    lang: 'en',
    is_pinned: comment.is_pinned,
    comment_content: documentText(world, comment.content, viewer),
    posted_on: comment.posted_on,
    modified_on: comment.modified_on,
    user: author && userJson(world, author, viewer),
    subscription: subscription ?? null,
    user_vote: commentVoteJson(comment, viewer),
    sticker_counts: stickerCountsText(world, comment.stickers),
    reaction_counts: reactionsJson(world, comment.reactions, viewer),
    supporters: [],
    has_owner_like: owner !== undefined && comment.votes.get(owner.id)?.vote === 1,
    has_owner_reply: replies.some(({ user_id }) => user_id === owner?.id),
  };
}

/** The comment together with what it was written on, for places that show it by itself. */
export function commentWithContainerJson(world: World, comment: Comment, viewer?: User): JsonMap {
  // The resource has to be checked before each lookup, because a post and a game may share an id.
  // The two that don't fit become false here and null in the JSON.
  const { resource, resource_id: id } = comment;
  const post = resource === 'Emberlit_Post' && world.posts.get(id);
  const game = resource === 'Game' && world.games.get(id);
  const user = resource === 'User' && world.users.get(id);
  return {
    ...commentJson(world, comment, viewer),
    container_post: post ? postJson(world, post, viewer) : null,
    container_game: game ? gameJson(world, game, viewer) : null,
    container_user: user ? userJson(world, user, viewer) : null,
  };
}
