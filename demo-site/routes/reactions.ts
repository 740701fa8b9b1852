/*
 * Adds and takes back emoji reactions on comments and chat messages, and lists who gave one.
 * findTarget turns a resource name and id into a Target, which holds the live reactions map along
 * with the topic and id field needed to announce a change. changeReaction edits that map and emits
 * the difference as an event; it is exported with messageTarget so other code can react to a
 * message it already holds.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import type { Site } from '../site/site.ts';
import type { ChatMessage } from '../world/chat.ts';
import type { Reactions } from '../world/comments.ts';
import type { World } from '../world/index.ts';
import type { Emoji } from '../world/stickers.ts';
import { usersJson } from './users.ts';

interface Target {
  reactions: Reactions;
  /** Where those who see it hear of a change, and under which name. */
  topic: string;
  /**
   * Spread into the event payload, so that listeners know which comment or message changed.
   */
  name: JsonMap;
}

function findTarget(world: World, resource: unknown, id: unknown): Target | null {
  const comment = resource === 'Comment' ? world.comments.get(Number(id)) : undefined;
  if (comment) {
    // The spread passes on the comment's own reactions map, not a copy, so later edits reach the
    // comment.
    return { ...comment, topic: 'comment', name: { comment_id: comment.id } };
  }
  if (resource !== 'Chat_Message') return null;
  // Messages are kept per room and the request names no room, so the rooms are searched in turn.
  for (const room of world.chatRooms.values()) {
    const message = room.messages.find((row) => row.id === Number(id));
    if (message) return messageTarget(message);
  }
  return null;
}

export const messageTarget = ({ id, room_id, reactions }: ChatMessage): Target => ({
  reactions,
  topic: `room:${room_id}`,
  name: { chat_message_id: id },
});

function react(call: ApiCall, wanted: boolean): JsonMap {
  const { world, me, body, site } = call;
  const target = findTarget(world, body.resource, body.resourceId);
  const emoji = world.emojis.get(Number(body.emojiId));
  if (!target || !emoji) throw new SiteError(404);
  changeReaction(site, target, emoji, me.id, wanted);
  return { success: true };
}

/** Gives an emoji or takes it back, and tells those who see it. */
export function changeReaction(
  site: Site,
  target: Target,
  emoji: Emoji,
  userId: number,
  wanted: boolean,
) {
  // For an emoji's first reaction the set is new and belongs to nothing until it is stored below.
  const people = target.reactions.get(emoji.id) ?? new Set<number>();
  // Asking for the state that already holds does nothing and emits no event, so listeners don't
  // count a repeated click twice.
  if (people.has(userId) === wanted) return;
  if (wanted) people.add(userId);
  else people.delete(userId);
  // An emoji nobody uses any longer loses its entry, so no empty sets are left behind here.
  if (people.size > 0) target.reactions.set(emoji.id, people);
  else target.reactions.delete(emoji.id);
  // Listeners get the change, not the new total: user 7 reacting gives delta_inc [7] and an empty
  // delta_dec, and taking it back gives the reverse.
  const delta = {
    emoji_id: emoji.id,
    emoji_short_name: emoji.short_name,
    emoji_prefix: emoji.prefix,
    emoji_img_url: emoji.img_url,
    delta_inc: wanted ? [userId] : [],
    delta_dec: wanted ? [] : [userId],
  };
  site.events.emit('message', {
    topic: target.topic,
    event: 'update-reactions',
    payload: { ...target.name, deltas: [delta] },
  });
}

export const reactionRoutes: Routes = {
  'POST /web/reactions/react': (call) => react(call, true),
  'POST /web/reactions/unreact': (call) => react(call, false),
  'GET /web/reactions/for-resource': (call) => {
    const { query, world } = call;
    const target = findTarget(world, query.get('resource'), query.get('resourceId'));
    if (!target) throw new SiteError(404);
    const people = [...(target.reactions.get(Number(query.get('emojiId'))) ?? [])];
    const perPage = Number(query.get('perPage')) || 20;
    // Pages count from 1, and a missing page or 0 is read as 1. Page 3 with 20 per page starts at
    // 40.
    const start = ((Number(query.get('page')) || 1) - 1) * perPage;
    return { success: true, users: usersJson(call, people.slice(start, start + perPage)) };
  },
};
