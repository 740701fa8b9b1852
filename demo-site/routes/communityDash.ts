/*
 * Serves the dashboard where a community's staff manage its details, channels, collaborators,
 * blocks and activity log. Handlers that act on an existing community mostly start with
 * `ownCommunity`, which throws unless the caller holds the permission named, and only then change
 * the objects in `call.world`. Input the user can correct comes back as `success: false` with an
 * `errors` key, while missing things and refused access are thrown as `SiteError`. Many of the
 * changes are also written to the community's log. Accepting and removing collaborators is shared
 * with games through handlers built for a resource name.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { numberedPage } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tell } from '../site/tell.ts';
import { auditJson } from '../world/auditLog.ts';
import {
  addChannel,
  type Channel,
  type Community,
  channelJson,
  channelsOf,
  communityPageJson,
} from '../world/communities.ts';
import { readDocument } from '../world/documents.ts';
import { findUserByName, userJson } from '../world/people.ts';
import { type Collaborator, collaboratorJson, rolePermissions } from '../world/relations.ts';
import { DAY, HOUR } from '../world/times.ts';
import { readTheme } from './account.ts';
import { logDeed as log, ownCommunity } from './communities.ts';
import { channelPictureLimits } from './uploads.ts';

const dash = '/web/dash/communities';
const MOST_CHANNELS = 12;

const answer = (call: ApiCall, community: Community): JsonMap => ({
  success: true,
  community: communityPageJson(call.world, community, call.me),
});

/**
 * Ignores case, so an existing `Cats` also takes `cats`, although lookups by path elsewhere are
 * exact.
 */
const isTaken = ({ world }: ApiCall, path: string): boolean =>
  [...world.communities.values()].some((row) => row.path.toLowerCase() === path.toLowerCase());

function create(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const path = call.text('path');
  const name = call.text('name').trim();
  // One to fifty letters, digits, underscores or hyphens. As `@` is not among them, a leading `@`
  // in a community's name can be read as a prefix and never as part of a path made here.
  if (!/^[\w-]{1,50}$/.test(path) || isTaken(call, path)) {
    return { success: false, errors: { path: true } };
  }
  if (!name) return { success: false, errors: { name: true } };
  const community: Community = {
    id: world.newId(),
    name: name.slice(0, 100),
    path,
    owner_id: me.id,
    game_ids: [],
    description: null,
    post_placeholder_text: '',
    is_verified: false,
    member_count: 1,
    added_on: now,
    thumbnail: null,
    header: null,
    theme: null,
    featured_background: null,
    all_background: null,
  };
  world.communities.set(community.id, community);
  // The creator is the one member that `member_count: 1` above already counts, so the count is not
  // raised again.
  world.memberships.add(me.id, community.id, now);
  addChannel(world, community.id, 'general', { added_on: now });
  log(call, community, 'community/created');
  return answer(call, community);
}

function edit(call: ApiCall): JsonMap {
  const { body } = call;
  const community = ownCommunity(call, 'community-details');
  // A name that is blank after trimming leaves the old one in place. The placeholder text below
  // has no such fallback and can be emptied.
  community.name = call.text('name').trim().slice(0, 100) || community.name;
  community.post_placeholder_text = call.text('post_placeholder_text').slice(0, 100);
  // A request without a `theme` key leaves the theme alone. The key's presence is tested rather
  // than its value, so an empty value still reaches `readTheme`.
  if ('theme' in body) {
    community.theme = readTheme(body.theme, community.theme, call.world.newId());
  }
  log(call, community, 'edit/details');
  return answer(call, community);
}

/**
 * The comparison also catches an unknown channel, whose `community_id` reads as undefined. Access
 * was checked for `community` alone, so a channel of another community must be refused here.
 */
function findChannel(call: ApiCall, community: Community): Channel {
  const channel = call.world.channels.get(call.id('channel'));
  if (channel?.community_id !== community.id) throw new SiteError(404);
  return channel;
}

/**
 * Serves both the route with a channel in its path, which edits it, and the one without, which
 * adds a channel. `known` tells the two apart from here on.
 */
function saveChannel(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const community = ownCommunity(call, 'community-channels');
  const siblings = channelsOf(world, community.id);
  const known = call.params.channel ? findChannel(call, community) : undefined;
  const title = call.text('title');
  // The channel being edited is skipped, or saving it under its unchanged title would be refused.
  // This compares object identity, so it relies on `channelsOf` returning the same objects that
  // `world.channels` holds.
  const isTakenTitle = siblings.some((row) => row !== known && row.title === title);
  if (!/^[a-z0-9_]{3,30}$/.test(title) || isTakenTitle) {
    return { success: false, errors: { title: true } };
  }
  // Only additions are limited: with twelve channels a thirteenth is refused, but the existing
  // ones can still be edited.
  if (!known && siblings.length >= MOST_CHANNELS) {
    return { success: false, errors: { too_many_channels: true } };
  }
  const channel = known ?? addChannel(world, community.id, title, { added_on: now, sort: 99 });
  // Kept before the title is overwritten, because the comparison below decides between an edit and
  // a rename, and a rename logs both names.
  const oldTitle = channel.title;
  channel.title = title;
  channel.display_title = call.text('display_title') || null;
  // Left as it was when the field is absent or empty. Otherwise `mods` closes posting and any
  // other value opens it.
  if (call.body.permission_posting) channel.open = call.body.permission_posting !== 'mods';
  const resource = () => channelJson(world, channel, me);
  if (oldTitle === title)
    log(call, community, known ? 'channel/edit' : 'channel/add', { resource });
  else
    log(call, community, 'channel/rename', {
      resource,
      extra: { 'old-name': oldTitle, 'new-name': title },
    });
  return { success: true, channel: channelJson(world, channel, me) };
}

/**
 * Builds the handlers for both archiving and unarchiving. The checks keep at least one channel
 * open when archiving, and allow unarchiving only while fewer than twelve are open.
 */
function archive(isArchived: boolean) {
  return (call: ApiCall): JsonMap => {
    const { world, me } = call;
    const community = ownCommunity(call, 'community-channels');
    const channel = findChannel(call, community);
    const open = channelsOf(world, community.id).filter((row) => !row.is_archived);
    if (isArchived && open.length < 2) return { success: false, errors: { last_channel: true } };
    if (!isArchived && open.length >= MOST_CHANNELS) {
      return { success: false, errors: { too_many_channels: true } };
    }
    channel.is_archived = isArchived;
    return { success: true, channel: channelJson(world, channel, me) };
  };
}

/** Its posts go to another channel, or leave the community with it. */
function removeChannel(call: ApiCall): JsonMap {
  const { world, body } = call;
  const community = ownCommunity(call, 'community-channels');
  const channel = findChannel(call, community);
  // Without `move_to_channel` this is `Number(undefined)`, NaN, which finds no channel, and the
  // posts then leave the community.
  const target = world.channels.get(Number(body.move_to_channel));
  for (const post of world.posts.values()) {
    // A target in another community is treated like no target at all, so posts cannot be pushed
    // into a community through this route.
    if (target?.community_id === community.id) {
      for (const row of post.communities) {
        if (row.channel_id === channel.id) row.channel_id = target.id;
      }
    } else {
      // Only the placements in this channel go. The post itself and its placements elsewhere
      // remain.
      post.communities = post.communities.filter((row) => row.channel_id !== channel.id);
    }
  }
  world.channels.delete(channel.id);
  log(call, community, 'channel/remove');
  return { success: true };
}

/**
 * Includes people who have not accepted yet, since `accepted_on` is not looked at. Inviting relies
 * on this to find an open invitation, and blocking to refuse someone who has one.
 */
const staffOf = ({ world }: ApiCall, community: Community): Collaborator[] =>
  [...world.collaborators.values()].filter(
    (row) => row.resource === 'Community' && row.resource_id === community.id,
  );

function invite(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const community = ownCommunity(call, 'community-moderators');
  const user = findUserByName(world, call.text('username'));
  const role = call.text('role');
  // The owner is never given a collaborator row, so an unknown name and the owner's name get the
  // same answer.
  if (!user || user.id === community.owner_id) {
    return { success: false, errors: { username: true } };
  }
  const perms = rolePermissions[role];
  if (!perms) return { success: false, errors: { role: true } };
  const known = staffOf(call, community).find(({ user_id }) => user_id === user.id);
  // Inviting someone who already has a row changes role and permissions in place. `accepted_on` is
  // kept, so an accepted collaborator need not accept again, and no second row, notification or
  // log entry arises.
  if (known) {
    Object.assign(known, { role, perms });
    return { success: true, collaborator: collaboratorJson(world, known, me) };
  }
  const id = world.newId();
  const place = { resource: 'Community', resource_id: community.id } as const;
  // `accepted_on: null` marks the invitation as pending until `accept` fills it in.
  const row = { id, ...place, user_id: user.id, role, perms, added_on: now, accepted_on: null };
  world.collaborators.set(id, row);
  tell(call, {
    user_id: user.id,
    type: 'collaborator-invite',
    added_on: now,
    from: { resource: 'User', id: me.id },
    to: { resource: 'Community', id: community.id },
    action: {
      resource: 'Collaborator',
      id,
      model: (viewer) => collaboratorJson(world, row, viewer),
    },
  });
  log(call, community, 'mod/invite', {
    extra: { role },
    resource: (viewer) => userJson(world, user, viewer),
  });
  return { success: true, collaborator: collaboratorJson(world, row, me) };
}

/**
 * The id in the path is that of the community or game, not of the collaborator row. The person is
 * `user_id` from the body or, without one, the caller.
 */
const invitationOf = (call: ApiCall, resource: string): Collaborator => {
  const row = [...call.world.collaborators.values()].find(
    (other) =>
      other.resource === resource &&
      other.resource_id === call.id() &&
      other.user_id === Number(call.body.user_id ?? call.me.id),
  );
  if (!row) throw new SiteError(404);
  return row;
};

function accept(resource: string) {
  return (call: ApiCall): JsonMap => {
    const row = invitationOf(call, resource);
    // The body may name somebody else, so finding the row is not enough: only the invited person
    // can accept.
    if (row.user_id !== call.me.id) throw new SiteError(403, { success: false });
    // Accepting again keeps the first date.
    row.accepted_on ??= call.now;
    // False for games, which have no community log to write to.
    const community = resource === 'Community' && call.world.communities.get(row.resource_id);
    if (community) log(call, community, 'mod/accept', { extra: { role: row.role } });
    return { success: true, collaborator: collaboratorJson(call.world, row, call.me) };
  };
}

function removeCollaborator(resource: string) {
  return (call: ApiCall): JsonMap => {
    const row = invitationOf(call, resource);
    // People may give up their own row without holding any permission.
    if (row.user_id !== call.me.id) ownCommunity(call, 'community-moderators');
    call.world.collaborators.delete(row.id);
    const community = resource === 'Community' && call.world.communities.get(row.resource_id);
    const user = call.world.users.get(row.user_id);
    // Withdrawing an invitation that was never accepted leaves no entry. The row has been deleted
    // from the map by now, but the object is still at hand for the role and the user.
    if (community && user && row.accepted_on) {
      log(call, community, 'mod/remove', {
        extra: { role: row.role },
        resource: (viewer) => userJson(call.world, user, viewer),
      });
    }
    return { success: true };
  };
}

/**
 * A month counts as 30 days and a year as 365. The value type includes undefined so that a caller
 * has to handle an unknown key, which `block` turns into a block without an end.
 */
const spans: Record<string, number | undefined> = {
  hour: HOUR,
  day: DAY,
  week: 7 * DAY,
  month: 30 * DAY,
  year: 365 * DAY,
};

function blockJson({ world, me }: ApiCall, block: JsonMap): JsonMap {
  const user = world.users.get(Number(block.user_id));
  const by = world.users.get(Number(block.by_id));
  return {
    ...block,
    resource: 'Community',
    user: user && userJson(world, user, me),
    blocked_by_user: by ? userJson(world, by, me) : null,
  };
}

function block(call: ApiCall): JsonMap {
  const { world, me, now, body } = call;
  const community = ownCommunity(call, 'community-blocks');
  const user = findUserByName(world, call.text('username'));
  if (!user) return { success: false, errors: { username: true } };
  // Staff, invited people and the owner cannot be blocked; they have to be removed as
  // collaborators first, which the owner cannot be.
  const runs = staffOf(call, community).some(({ user_id }) => user_id === user.id);
  if (runs || user.id === community.owner_id) {
    return { success: false, errors: { collaborator: true } };
  }
  // `week` gives an `expires_on` of `now + 7 * DAY`, while a missing or unknown `expiry` gives
  // null.
  const span = spans[call.text('expiry')];
  const row = {
    id: world.newId(),
    resource_id: community.id,
    user_id: user.id,
    by_id: me.id,
    reason: call.text('reason') || call.text('reasonType'),
    blocked_on: now,
    expires_on: span ? now + span : null,
  };
  world.communityBlocks.set(row.id, row);
  // Needs a real `true`, so the string `true` ejects nothing. The posts lose their placements in
  // this community only.
  if (body.ejectPosts === true) {
    for (const post of world.posts.values()) {
      if (post.user_id !== user.id) continue;
      post.communities = post.communities.filter((p) => p.community_id !== community.id);
    }
  }
  // Built once for the caller and used for both answer and log, so the log's resource ignores its
  // viewer, unlike the one in `invite`.
  const blocked = blockJson(call, row);
  log(call, community, 'block/user', { resource: () => blocked });
  return { success: true, block: blocked };
}

function blocks(call: ApiCall): JsonMap {
  const community = ownCommunity(call, 'community-blocks');
  // A map iterates in insertion order, so reversing puts the newest blocks first. The spread and
  // the filter make new arrays, which leaves the stored map untouched.
  const rows = [...call.world.communityBlocks.values()]
    .filter(({ resource_id }) => resource_id === community.id)
    .reverse();
  const page = numberedPage(rows, call.query.get('page'), 25);
  return {
    blocks: page.map((row) => blockJson(call, row)),
    perPage: 25,
    totalCount: rows.length,
  };
}

function activity(call: ApiCall): JsonMap {
  const community = ownCommunity(call, 'community-activity');
  // An exclusive upper bound on `added_on` for reading further back. When it is missing, zero or
  // not a number, infinity lets every entry through.
  const before = Number(call.query.get('from')) || Number.POSITIVE_INFINITY;
  // `sort` works in place, but on the array that `filter` has just made, so the shared log keeps
  // its own order.
  const entries = call.world.auditLog
    .filter((entry) => entry.community_id === community.id && entry.added_on < before)
    .sort((a, b) => b.added_on - a.added_on);
  return {
    items: entries.slice(0, 50).map((entry) => auditJson(call.world, entry, call.me)),
    perPage: 50,
  };
}

export const communityDashRoutes: Routes = {
  [`GET ${dash}/:id`]: (call) => {
    const community = ownCommunity(call);
    // Null for an owner, who runs the community without a collaborator row.
    const mine = staffOf(call, community).find(({ user_id }) => user_id === call.me.id);
    return {
      ...answer(call, community),
      collaboration: mine ? collaboratorJson(call.world, mine, call.me) : null,
    };
  },
  [`POST ${dash}/save`]: create,
  [`POST ${dash}/save/:id`]: edit,
  [`POST ${dash}/check-field-availability/path`]: (call) => {
    // A taken path is reported as a thrown 404 and a free one as plain success.
    if (isTaken(call, call.text('value'))) throw new SiteError(404, { success: false });
    return { success: true };
  },
  [`POST ${dash}/remove/:id`]: (call) => {
    const community = ownCommunity(call, 'all');
    call.world.communities.delete(community.id);
    for (const post of call.world.posts.values()) {
      post.communities = post.communities.filter((row) => row.community_id !== community.id);
    }
    // Memberships are removed one pair of user and community at a time, hence the walk over all
    // users; otherwise the deleted community would still count towards their limit on joining.
    for (const user of call.world.users.keys()) call.world.memberships.remove(user, community.id);
    return { success: true };
  },
  [`GET ${dash}/description/save/:id`]: (call) => ({
    ...answer(call, ownCommunity(call, 'community-details')),
    lengthLimit: 5000,
    contentCapabilities: [
      ...['text-bold', 'text-italics', 'text-link', 'text-strike', 'text-code'],
      ...[
        'heading',
        'list',
        'blockquote',
        'hr',
        'spoiler',
        'mention',
        'tag',
        'emoji',
        'gif',
        'media',
      ],
    ],
  }),
  [`POST ${dash}/description/save/:id`]: (call) => {
    const community = ownCommunity(call, 'community-details');
    community.description = readDocument(call.body.description_content);
    log(call, community, 'edit/description');
    return answer(call, community);
  },

  [`GET ${dash}/channels/save/:id/:channel`]: (call) => {
    const channel = findChannel(call, ownCommunity(call));
    return {
      channel: channelJson(call.world, channel, call.me),
      title: channel.title,
      displayTitle: channel.display_title ?? '',
      permission_posting: channel.open ? 'all' : 'mods',
      ...channelPictureLimits,
    };
  },
  [`POST ${dash}/channels/save/:id`]: saveChannel,
  [`POST ${dash}/channels/save/:id/:channel`]: saveChannel,
  [`POST ${dash}/channels/save-sort/:id`]: (call) => {
    const community = ownCommunity(call, 'community-channels');
    // The body maps positions to channel ids: `{"0": 12, "1": 7}` gives channel 12 the sort 0 and
    // channel 7 the sort 1. Ids that are unknown or belong to another community are skipped
    // without an error.
    for (const [sort, id] of Object.entries(call.body)) {
      const channel = call.world.channels.get(Number(id));
      if (channel?.community_id === community.id) channel.sort = Number(sort);
    }
    return { success: true };
  },
  [`POST ${dash}/channels/archive/:id/:channel`]: archive(true),
  [`POST ${dash}/channels/unarchive/:id/:channel`]: archive(false),
  [`POST ${dash}/channels/remove/:id/:channel`]: removeChannel,

  [`GET ${dash}/collaborators/:id`]: (call) => ({
    collaborators: staffOf(call, ownCommunity(call)).map((row) =>
      collaboratorJson(call.world, row, call.me),
    ),
  }),
  [`POST ${dash}/collaborators/invite/:id`]: invite,
  [`POST ${dash}/collaborators/accept/:id`]: accept('Community'),
  [`POST ${dash}/collaborators/remove/:id`]: removeCollaborator('Community'),
  'POST /web/dash/developer/games/collaborators/accept/:id': accept('Game'),
  'POST /web/dash/developer/games/collaborators/remove/:id': removeCollaborator('Game'),

  [`GET ${dash}/blocks/:id`]: blocks,
  [`POST ${dash}/blocks/add/:id`]: block,
  [`POST ${dash}/blocks/remove/:id`]: (call) => {
    // The id in the path is that of the block, so the community to check comes from the row. The
    // check must precede the delete, as it is what stops people without `community-blocks`.
    const row = call.world.communityBlocks.get(call.id());
    if (!row) throw new SiteError(404);
    ownCommunity(call, 'community-blocks', String(row.resource_id));
    call.world.communityBlocks.delete(row.id);
    return { success: true };
  },
  [`GET ${dash}/activity/:id`]: activity,
};
