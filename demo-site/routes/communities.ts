/*
 * Answers requests about communities: the community page's fields, joining and leaving, member
 * lists, and changes made to posts placed in a community. Handlers look the community up by id or
 * path and then work directly on the objects held in `call.world`, so an assignment to a placement
 * or a member count is the stored change. The handlers under `manage` share one wrapper, which
 * finds the post, checks the caller, runs the change, logs it and may notify the author. The
 * access check and the log writer are exported for other routes that act on a community.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import { numberedPage } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tell } from '../site/tell.ts';
import { type AuditEntry, audit } from '../world/auditLog.ts';
import {
  type Community,
  channelJson,
  channelsOf,
  communityJson,
  communityPageJson,
  communityPerms,
} from '../world/communities.ts';
import { gameJson } from '../world/games.ts';
import { userJson } from '../world/people.ts';
import { type Placement, type Post, postJson } from '../world/posts.ts';
import { countDeed } from '../world/quests.ts';
import { knownAmong, usersJson } from './users.ts';

const MOST_COMMUNITIES = 50;

function findCommunity(call: ApiCall, name = call.params.id ?? ''): Community {
  const path = name.startsWith('@') ? name.slice(1) : name;
  const { communities } = call.world;
  const byPath = [...communities.values()].find((community) => community.path === path);
  const community = communities.get(Number(name)) ?? byPath;
  if (!community) throw new SiteError(404);
  return community;
}

/** The community of the path, for those whom it lets do this. */
export function ownCommunity(call: ApiCall, permission?: string, name?: string): Community {
  const community = findCommunity(call, name);
  const perms = communityPerms(call.world, call.me, community);
  // `all` satisfies whichever permission is named. With none named, holding a single permission of
  // any kind is enough.
  const allowed =
    perms.includes('all') || (permission ? perms.includes(permission) : perms.length > 0);
  if (!allowed) throw new SiteError(403, { success: false });
  return community;
}

function communityFields(call: ApiCall): JsonMap {
  const { world, user } = call;
  const community = findCommunity(call);
  const known = knownAmong(call, world.memberships.ownersOf(community.id));
  const runs = communityPerms(world, user, community).length > 0;
  // Channels that are not published stay in the list only for callers with some permission here.
  // Everything about channels below is built from this filtered list, so `hasArchivedChannels`
  // does not reveal a hidden archived channel to a visitor.
  const channels = channelsOf(world, community.id).filter(
    ({ visibility }) => visibility === 'published' || runs,
  );
  const channelList = (archived: boolean) => () =>
    channels
      .filter(({ is_archived }) => is_archived === archived)
      .map((channel) => channelJson(world, channel, user));
  // Invitations that are still pending have no `accepted_on` and are left out, so invited people
  // are not shown as staff before they accept.
  const staff = [...world.collaborators.values()].filter(
    (row) => row.resource === 'Community' && row.resource_id === community.id && row.accepted_on,
  );
  const owner = world.users.get(community.owner_id);
  return askedFields(call, {
    community: () => communityPageJson(world, community, user),
    channels: channelList(false),
    archivedChannels: channelList(true),
    hasArchivedChannels: () => channels.some(({ is_archived }) => is_archived),
    // At most five people are sent, while `knownMemberCount` counts the whole list.
    knownMembers: () => usersJson(call, known.slice(0, 5)),
    knownMemberCount: () => known.length,
    owner: () => (owner ? userJson(world, owner, user) : null),
    collaboratorUsers: () =>
      usersJson(
        call,
        staff.map(({ user_id }) => user_id),
      ),
    games: () =>
      community.game_ids.flatMap((id) => {
        // An id without a game yields an empty array, which `flatMap` drops, so the list has no
        // gaps.
        const game = world.games.get(id);
        return game ? gameJson(world, game, user) : [];
      }),
  });
}

function join(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const community = findCommunity(call, call.params.path);
  // Checked before adding: a caller with 49 memberships may join one more, and a caller with 50
  // gets `limit-reached`.
  if (world.memberships.targetsOf(me.id).length >= MOST_COMMUNITIES) {
    return { success: false, errors: { 'limit-reached': true } };
  }
  // The count and the quest move only when `add` reports success, which keeps `member_count` in
  // step with the stored memberships. Leaving does the same with `remove`.
  if (world.memberships.add(me.id, community.id, now)) {
    community.member_count += 1;
    countDeed(world, me.id, 'join');
  }
  return { success: true, community: communityJson(world, community, me) };
}

/** Writes into the community's log what the caller has just done. */
export function logDeed(
  { world, me, now }: ApiCall,
  { id }: Community,
  type: string,
  parts: Partial<AuditEntry> = {},
) {
  // These are defaults. `parts` is spread last in the call below, so a caller can replace `extra`,
  // `resource` or any other of them.
  const entry = { community_id: id, type, user_id: me.id, added_on: now, extra: {} };
  audit(world, { ...entry, resource: null, ...parts });
}

const channelName = ({ world }: ApiCall, placement?: Placement) =>
  world.channels.get(placement?.channel_id ?? 0)?.title;

/**
 * A change that those who run a community make to a post in it; the path names the post's
 * placement. The result of `change` goes into the community's log.
 */
function managePlacement(type: string, change: (call: ApiCall, placementId: number) => JsonMap) {
  // The handler looks the placement up before `change` runs and keeps hold of the post and
  // community, so logging and answering still work after a change that removes the placement
  // itself.
  return (call: ApiCall): JsonMap => {
    const { world, me } = call;
    const id = call.id('placement');
    const post = [...world.posts.values()].find((row) => row.communities.some((p) => p.id === id));
    const placement = post?.communities.find((p) => p.id === id);
    const community = placement && world.communities.get(placement.community_id);
    if (!post || !community) throw new SiteError(404);
    // The post's author passes too, even without permissions in the community.
    const runs = communityPerms(world, me, community).length > 0;
    if (!runs && post.user_id !== me.id) throw new SiteError(403, { success: false });
    const { reason, reasonType } = call.body;
    // The free text counts only under `other`: `reasonType` `other` with `reason` `off topic`
    // gives `off topic`, while `reasonType` `spam` gives `spam` whatever the text says.
    const why = reasonType === 'other' ? reason : reasonType;
    // `change` runs here, ahead of the log and the notification, so when it throws neither is
    // written. What it returns becomes the entry's `extra`; a reason that is not a string adds
    // nothing.
    const extra = { ...change(call, id), ...(typeof why === 'string' && { reason: why }) };
    logDeed(call, community, type, { extra, resource: (viewer) => postJson(world, post, viewer) });
    if (call.body.notifyUser === true) tellAuthor(call, post, community, type, why);
    return { success: true, post: postJson(world, post, me) };
  };
}

/** Tells the author of a post that it was moved or ejected, and why where that was given. */
function tellAuthor(
  call: ApiCall,
  post: Post,
  community: Community,
  type: string,
  reason: unknown,
) {
  const { world, now } = call;
  const id = world.newId();
  tell(call, {
    user_id: post.user_id,
    type: 'community-user-notification',
    added_on: now,
    from: { resource: 'Community', id: community.id },
    to: { resource: 'Emberlit_Post', id: post.id },
    action: {
      resource: 'CommunityUserNotification',
      id,
      // Built per viewer when called, not stored as finished JSON. The type gets a plural prefix
      // here, so `post/move` is sent as `posts/move`, while the log keeps the singular form.
      model: (viewer) => ({
        ...{ id, type: type.replace('post/', 'posts/'), added_on: now, reason },
        community: communityJson(world, community, viewer),
      }),
    },
  });
}

/**
 * Returns the placement object held by the post, not a copy, so callers change the world by
 * assigning to its fields.
 */
const placementOf = (call: ApiCall, id: number) =>
  [...call.world.posts.values()].flatMap((post) => post.communities).find((p) => p.id === id);

export const communityRoutes: Routes = {
  '/mobile/community/:id': communityFields,
  'POST /mobile/community/mark-viewed/:id': () => ({ success: true }),
  'POST /web/communities/join/:path': join,
  'POST /web/communities/leave/:path': (call) => {
    const community = findCommunity(call, call.params.path);
    if (call.world.memberships.remove(call.me.id, community.id)) community.member_count -= 1;
    return { success: true, community: communityJson(call.world, community, call.me) };
  },
  'GET /web/communities/members/:path': (call) => {
    const members = call.world.memberships.ownersOf(findCommunity(call, call.params.path).id);
    return { users: usersJson(call, numberedPage(members, call.query.get('page'), 20)) };
  },
  'POST /web/communities/manage/feature/:placement': managePlacement('post/feature', (call, id) => {
    const placement = placementOf(call, id);
    if (placement) placement.featured_on = call.now;
    return { 'in-channel': channelName(call, placement) };
  }),
  'POST /web/communities/manage/unfeature/:placement': managePlacement(
    'post/unfeature',
    (call, id) => {
      const placement = placementOf(call, id);
      if (placement) placement.featured_on = null;
      return { 'in-channel': channelName(call, placement) };
    },
  ),
  'POST /web/communities/manage/move-post/:placement/:channel': managePlacement(
    'post/move',
    (call, id) => {
      const placement = placementOf(call, id);
      // Read before `channel_id` changes, otherwise both names in the log would be that of the new
      // channel.
      const from = channelName(call, placement);
      const channel = call.world.channels.get(call.id('channel'));
      // Covers an unknown channel as well: its `community_id` reads as undefined, which differs
      // from the placement's. Posts therefore move only within their own community.
      if (channel?.community_id !== placement?.community_id) throw new SiteError(404);
      if (placement && channel) placement.channel_id = channel.id;
      return { 'from-channel': from, 'to-channel': channel?.title };
    },
  ),
  'POST /web/communities/manage/reject/:placement': managePlacement('post/eject', (call, id) => {
    // The channel's name has to be taken first, since the loop removes the placement through which
    // it is found.
    const from = channelName(call, placementOf(call, id));
    for (const post of call.world.posts.values()) {
      post.communities = post.communities.filter((placement) => placement.id !== id);
    }
    return { 'in-channel': from };
  }),
};
