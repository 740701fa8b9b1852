/*
 * Keeps a history of what was done in each community and turns its entries into JSON for a given
 * viewer. Entries live in the shared `world.auditLog`: `audit` appends one, `auditJson` reads one,
 * and `addAuditLogs` fills the list with a made-up past. That past is drawn from the communities,
 * channels, posts, games and users already in the world, so they have to exist before it runs.
 * What an entry points at is kept as a function, so it is rendered when somebody reads the log.
 */
import type { JsonMap } from '../site/requests.ts';
import { channelJson, channelsOf } from './communities.ts';
import { Dice } from './dice.ts';
import { gameJson } from './games.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { postJson } from './posts.ts';
import { HOUR } from './times.ts';

/** One thing that somebody did while running a community. */
export interface AuditEntry {
  id: number;
  community_id: number;
  /**
   * A path with slashes; `resourceOf` looks only at the part before the first one.
   */
  type: string;
  user_id: number;
  added_on: number;
  /**
   * Has to survive `JSON.stringify`, since `auditJson` sends it as a string. Keys whose value is
   * undefined vanish there.
   */
  extra: JsonMap;
  /**
   * A function and not finished JSON, because the result depends on who is looking and on the
   * state of the thing at that moment. Null for deeds that point at nothing.
   */
  resource: ((viewer?: User) => JsonMap | null) | null;
}

/**
 * The new ID is written after the spread, so it wins even if a caller passes a whole entry.
 * Entries stand in the order of the calls, not of `added_on`.
 */
export function audit(world: World, entry: Omit<AuditEntry, 'id'>) {
  world.auditLog.push({ ...entry, id: world.newId() });
}

/**
 * A user who can't be found becomes null and the entry still shows. `extra_data` is JSON inside
 * JSON: an empty `extra` arrives as the string "{}".
 */
export function auditJson(world: World, entry: AuditEntry, viewer?: User): JsonMap {
  const user = world.users.get(entry.user_id);
  return {
    id: entry.id,
    type: entry.type,
    added_on: entry.added_on,
    extra_data: JSON.stringify(entry.extra),
    user: user ? userJson(world, user, viewer) : null,
    action_resource: entry.resource?.(viewer) ?? null,
  };
}

/** The steps that only a busy community has seen, with what is known of each beside its type. */
const rareDeeds: [type: string, extra?: JsonMap][] = [
  ['post/unfeature', { 'in-channel': 'entries' }],
  ['post/move', { 'from-channel': 'entries', 'to-channel': 'post_mortems' }],
  ['post/eject', { 'in-channel': 'entries', reason: 'off-topic' }],
  ['mod/remove', { role: 'moderator' }],
  ['edit/details'],
  ['edit/header'],
  ['edit/header/remove'],
  ['channel/edit'],
  ['channel/rename', { 'old-name': 'jams', 'new-name': 'entries' }],
  ['channel/remove'],
  ['game/link'],
  ['game/unlink'],
  ['competition/edit/settings'],
  ['competition/edit/voting'],
  ['competition/voting/set-active', { 'is-active': true }],
  ['competition/entry/give-award', { 'award-name': 'Best Goose' }],
  ['competition/entry/remove'],
  ['competition/entry/unremove'],
];

/**
 * Finds something fitting for a made-up deed to point at: "post/move" gives the kind "post", so it
 * gets a post. Kinds without a branch, such as "edit" and "competition", end in null, and so does
 * a kind for which the world has nothing.
 */
function resourceOf(world: World, type: string, communityId: number): AuditEntry['resource'] {
  const [kind] = type.split('/');
  // The first match in the map's order, so the post deeds of one community share one post.
  const post = [...world.posts.values()].find(({ communities }) =>
    communities.some((row) => row.community_id === communityId),
  );
  // Takes the first game of the whole world, whatever the community; on an empty map it is
  // undefined and the check below fails.
  const [game] = world.games.values();
  const [channel] = channelsOf(world, communityId);
  const user = world.users.get(9);
  if (kind === 'post' && post) return (viewer) => postJson(world, post, viewer);
  if (kind === 'game' && game) return (viewer) => gameJson(world, game, viewer);
  if (kind === 'mod' && user) return (viewer) => userJson(world, user, viewer);
  if (kind === 'channel' && channel) return (viewer) => channelJson(world, channel, viewer);
  return null;
}

/** The history of every community so far. */
export function addAuditLogs(world: World, now: number) {
  const dice = new Dice('audit');
  for (const { id: community_id, owner_id, added_on } of world.communities.values()) {
    // Fills in the usual case: the owner did it, with no extra and no resource. `parts` is spread
    // last, so whatever it names replaces these defaults.
    const log = (type: string, time: number, parts: Partial<AuditEntry> = {}) => {
      const entry = { community_id, type, user_id: owner_id, added_on: time, extra: {} };
      audit(world, { ...entry, resource: null, ...parts });
    };
    log('community/created', added_on);
    log('edit/thumbnail', added_on + HOUR);
    log('edit/description', added_on + 2 * HOUR);
    for (const channel of channelsOf(world, community_id)) {
      log('channel/add', channel.added_on + 3 * HOUR, {
        resource: (viewer) => channelJson(world, channel, viewer),
      });
    }
    for (const post of world.posts.values()) {
      const placement = post.communities.find((row) => row.community_id === community_id);
      // Skips posts that aren't in this community as well as those that are but were never
      // featured.
      if (!placement?.featured_on) continue;
      // Without a channel the title is undefined, and "in-channel" then drops out of the JSON.
      const channel = world.channels.get(placement.channel_id ?? 0);
      // The random delay could pass the present, so it is capped: featured at now - 10 with a draw
      // of 30 gives now + 20, which becomes now.
      log('post/feature', Math.min(now, placement.featured_on + dice.between(0, 50)), {
        extra: { 'in-channel': channel?.title },
        resource: (viewer) => postJson(world, post, viewer),
      });
    }
    // The rare deeds speak of entries, awards and voting, so only communities with a competition
    // in one of their channels get them.
    if (!channelsOf(world, community_id).some(({ competition }) => competition)) continue;
    // Spaced seven hours apart, newest first: the first deed is 14 hours old (2 × 7), the
    // eighteenth 133 hours (19 × 7).
    rareDeeds.forEach(([type, extra = {}], i) => {
      log(type, now - (i + 2) * 7 * HOUR, {
        extra,
        resource: resourceOf(world, type, community_id),
      });
    });
  }
}
