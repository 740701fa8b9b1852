import { type ApiCall, SiteError } from '../site/call.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import type { Comment } from '../world/comments.ts';
import { usersJson } from './users.ts';

function target({ world }: ApiCall, resource: unknown, id: unknown): Comment {
  const comment = resource === 'Comment' ? world.comments.get(Number(id)) : undefined;
  if (!comment) throw new SiteError(404);
  return comment;
}

function react(call: ApiCall, wanted: boolean): JsonMap {
  const { world, me, body, site } = call;
  const comment = target(call, body.resource, body.resourceId);
  const emoji = world.emojis.get(Number(body.emojiId));
  if (!emoji) throw new SiteError(404);
  const people = comment.reactions.get(emoji.id) ?? new Set<number>();
  const changes = people.has(me.id) !== wanted;
  if (wanted) people.add(me.id);
  else people.delete(me.id);
  if (people.size > 0) comment.reactions.set(emoji.id, people);
  else comment.reactions.delete(emoji.id);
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
      topic: 'comment',
      event: 'update-reactions',
      payload: { comment_id: comment.id, deltas: [delta] },
    });
  }
  return { success: true };
}

export const reactionRoutes: Routes = {
  'POST /web/reactions/react': (call) => react(call, true),
  'POST /web/reactions/unreact': (call) => react(call, false),
  'GET /web/reactions/for-resource': (call) => {
    const { query } = call;
    const comment = target(call, query.get('resource'), query.get('resourceId'));
    const people = [...(comment.reactions.get(Number(query.get('emojiId'))) ?? [])];
    const perPage = Number(query.get('perPage')) || 20;
    const start = ((Number(query.get('page')) || 1) - 1) * perPage;
    return { success: true, users: usersJson(call, people.slice(start, start + perPage)) };
  },
};
