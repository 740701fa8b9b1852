/*
 * Makes up the support that creators got for their posts, with a few thanks, and turns both into
 * JSON. addSupport reads users and posts, so these must be in the world first. A support holds its
 * thanks directly, and supportJson passes them to thanksJson to become the message.
 */
import type { JsonMap } from '../site/requests.ts';
import { Dice } from './dice.ts';
import { type Document, documentText, writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { isPublic, postJson } from './posts.ts';
import { HOUR } from './times.ts';

/** Somebody put a charged sticker on what a creator made; the creator may say thanks. */
export interface Support {
  id: number;
  creator_id: number;
  user_id: number;
  post_id: number;
  added_on: number;
  thanks: Thanks | null;
}

export interface Thanks {
  id: number;
  from_user_id: number;
  to_user_id: number | null;
  sent_on: number;
  /** They were thanked already. */
  skipped_on?: number;
  content: Document | null;
}

export function addSupport(world: World, now: number) {
  const dice = new Dice('support');
  const people = [...world.users.keys()];
  for (const creator of world.users.values()) {
    if (!creator.is_creator) continue;
    const posts = [...world.posts.values()].filter(
      (post) => post.user_id === creator.id && isPublic(post),
    );
    // Time runs backwards from now, so within one creator the supports are stored newest first.
    let time = now;
    // A creator without public posts gets none, since there would be no post to pick. User 3 gets
    // a long list of 34, the others 6.
    const times = posts.length === 0 ? 0 : creator.id === 3 ? 34 : 6;
    for (let i = 0; i < times; i++) {
      time -= dice.between(1, 14) * HOUR;
      const row = { id: world.newId(), creator_id: creator.id, added_on: time, thanks: null };
      // Creators don't support themselves.
      const others = people.filter((id) => id !== creator.id);
      const support: Support = {
        ...row,
        user_id: dice.pick(others),
        post_id: dice.pick(posts).id,
      };
      // The second and third support have thanks, and the third is also marked as skipped; the
      // rest stay null, so all three states occur. The thanks go to the same person who gave the
      // support.
      if (i === 1 || i === 2) {
        support.thanks = {
          id: world.newId(),
          from_user_id: creator.id,
          to_user_id: support.user_id,
          sent_on: now - HOUR,
          skipped_on: i === 2 ? now - HOUR : undefined,
          content: writeDocument('supporter-message', 'You absolute legend. Thank you!', now),
        };
      }
      world.support.set(row.id, support);
    }
  }
}

/**
 * No thanks give null. An unknown sender leaves from_user undefined, which JSON.stringify omits,
 * while a missing receiver is an explicit null.
 */
export function thanksJson(world: World, thanks: Thanks | null, viewer?: User): JsonMap | null {
  if (!thanks) return null;
  const from = world.users.get(thanks.from_user_id);
  const to = world.users.get(thanks.to_user_id ?? 0);
  return {
    id: thanks.id,
    from_user: from && userJson(world, from, viewer),
    to_user: to ? userJson(world, to, viewer) : null,
    sent_on: thanks.sent_on,
    skipped_on: thanks.skipped_on ?? null,
    content: documentText(world, thanks.content, viewer),
  };
}

export function supportJson(world: World, support: Support, viewer?: User): JsonMap {
  const user = world.users.get(support.user_id);
  // If the post is gone, the support is still listed, with null as its resource.
  const post = world.posts.get(support.post_id);
  return {
    id: support.id,
    user: user && userJson(world, user, viewer),
    type: 'charged-sticker-placement',
    added_on: support.added_on,
    message: thanksJson(world, support.thanks, viewer),
    resource_type: 'Emberlit_Post',
    resource: post ? postJson(world, post, viewer) : null,
  };
}
