import { type ApiCall, SiteError } from '../site/call.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import type { Reactions } from '../world/comments.ts';
import { usersJson } from './users.ts';

interface Target {
  reactions: Reactions;
  /** Where those who see it hear of a change, and under which name. */
  topic: string;
  name: JsonMap;
}

function findTarget({ world }: ApiCall, resource: unknown, id: unknown): Target {
  const comment = resource === 'Comment' ? world.comments.get(Number(id)) : undefined;
  if (comment) {
    return { ...comment, topic: 'comment', name: { comment_id: comment.id } };
  }
  if (resource !== 'Chat_Message') throw new SiteError(404);
  for (const room of world.chatRooms.values()) {
    const message = room.messages.find((row) => row.id === Number(id));
    if (!message) continue;
    return { ...message, topic: `room:${room.id}`, name: { chat_message_id: message.id } };
  }
  throw new SiteError(404);
}

function react(call: ApiCall, wanted: boolean): JsonMap {
  const { world, me, body, site } = call;
  const target = findTarget(call, body.resource, body.resourceId);
  const emoji = world.emojis.get(Number(body.emojiId));
  if (!emoji) throw new SiteError(404);
  const people = target.reactions.get(emoji.id) ?? new Set<number>();
  const changes = people.has(me.id) !== wanted;
  if (wanted) people.add(me.id);
  else people.delete(me.id);
  if (people.size > 0) target.reactions.set(emoji.id, people);
  else target.reactions.delete(emoji.id);
  if (changes) {
    const delta = {
      emoji_id: emoji.id,
      emoji_short_name: emoji.short_name,
      emoji_prefix: emoji.prefix,
      emoji_img_url: emoji.img_url,
      delta_inc: wanted ? [me.id] : [],
      delta_dec: wanted ? [] : [me.id],
    };
    site.events.emit('message', {
      topic: target.topic,
      event: 'update-reactions',
      payload: { ...target.name, deltas: [delta] },
    });
  }
  return { success: true };
}

export const reactionRoutes: Routes = {
  'POST /web/reactions/react': (call) => react(call, true),
  'POST /web/reactions/unreact': (call) => react(call, false),
  'GET /web/reactions/for-resource': (call) => {
    const { query } = call;
    const target = findTarget(call, query.get('resource'), query.get('resourceId'));
    const people = [...(target.reactions.get(Number(query.get('emojiId'))) ?? [])];
    const perPage = Number(query.get('perPage')) || 20;
    const start = ((Number(query.get('page')) || 1) - 1) * perPage;
    return { success: true, users: usersJson(call, people.slice(start, start + perPage)) };
  },
};
