/*
 * Answers for profiles, follows, friendships, trophies and creator support, reading and changing
 * the world's maps directly. Handlers find the person named in the path through findUser or the
 * friendship through ownFriendship, both of which throw a 404, so the code after them can rely on
 * a record. Larger pages hand askedFields a table of functions, one for each field a client may
 * ask for. Follower counters are kept beside the follow relation, so both must change together, as
 * followUser and unfollowUser do. Friendships are single rows shared by both people, with
 * accepted_on null while the request is open.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import { numberedPage, pageBefore } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tell } from '../site/tell.ts';
import { communityJson } from '../world/communities.ts';
import { gameJson } from '../world/games.ts';
import type { World } from '../world/index.ts';
import { findUserByName, type User, userJson, userPageJson } from '../world/people.ts';
import { countDeed } from '../world/quests.ts';
import { type Friendship, friendshipJson } from '../world/relations.ts';
import { standingOf } from '../world/standings.ts';
import { DAY } from '../world/times.ts';
import { type Achievement, achievementJson } from '../world/trophies.ts';

/** The user whom the path names by id or by "@" and name. */
function findUser(call: ApiCall, param = 'id'): User {
  const name = call.params[param] ?? '';
  const user = name.startsWith('@')
    ? findUserByName(call.world, name.slice(1))
    : call.world.users.get(Number(name));
  if (!user) throw new SiteError(404);
  return user;
}

export function usersJson({ world, user: viewer }: ApiCall, ids: Iterable<number>): JsonMap[] {
  // Ids without a user are dropped, so the result can be shorter than the input. Order and
  // duplicates are kept.
  const users = [...ids].flatMap((id) => world.users.get(id) ?? []);
  return users.map((user) => userJson(world, user, viewer));
}

/** Those among some people whom the reader follows. */
export const knownAmong = (call: ApiCall, ids: number[]): number[] =>
  ids.filter((id) => call.user !== undefined && call.world.follows.has(call.user.id, id));

/**
 * Newest first. A trophy whose game_id is null belongs to the site, any other to a game, and
 * ofGames picks between the two. Achievements whose trophy is gone count in neither group.
 */
function achievementsOf(call: ApiCall, user: User, ofGames: boolean): Achievement[] {
  const { achievements, trophies } = call.world;
  return [...achievements.values()]
    .filter(({ user_id, trophy_id }) => {
      const trophy = trophies.get(trophy_id);
      return user_id === user.id && trophy && (trophy.game_id !== null) === ofGames;
    })
    .sort((a, b) => b.logged_on - a.logged_on);
}

function trophyGames(call: ApiCall, user: User): JsonMap[] {
  const counts = new Map<number, number>();
  for (const { trophy_id } of achievementsOf(call, user, true)) {
    // achievementsOf has already left out trophies without a game, so the 0 is there for the
    // types.
    const id = call.world.trophies.get(trophy_id)?.game_id ?? 0;
    counts.set(id, (counts.get(id) ?? 0) + 1);
  }
  // A Map keeps the order of first insertion and the achievements come newest first, so the game
  // with the latest trophy leads.
  return [...counts].map(([id, trophyCount]) => {
    return { id, title: call.world.games.get(id)?.title ?? '', trophyCount };
  });
}

/** Where else creators can be found. */
export const linkedAccounts = ({ id, is_creator, display_name, username }: User): JsonMap[] => {
  if (!is_creator) return [];
  const account = (n: number, provider: string, name: string, extra_data: string | null = null) => {
    // The last digit tells a user's accounts apart: user 12 has 121 and 122, and also 123 because
    // 12 divides by three. Ids stay unique across users while n is below 10.
    return { id: id * 10 + n, game_id: 0, provider, provider_id: `${id}`, name, extra_data };
  };
  const blog = { name: username, title: `${display_name}'s notes`, url: 'https://notes.example/' };
  return [
    account(1, 'twitch', username),
    account(2, 'twitter', username),
    ...(id % 3 === 0
      ? [account(3, 'tumblr', username, JSON.stringify({ selectedBlog: blog }))]
      : []),
  ];
};

const youtubeChannels = ({ id, is_creator, display_name }: User): JsonMap[] =>
  is_creator && id % 3 === 0
    ? [{ id, user_id: id, channel_id: `UC${id}`, title: `${display_name} plays` }]
    : [];

/** The worth of one charged sticker to the creator who gets it. */
const SUPPORT_VALUE = 150;

const supportSince = ({ world }: ApiCall, creator: User, since: number) =>
  [...world.support.values()].filter(
    (row) => row.creator_id === creator.id && row.added_on >= since,
  );

/**
 * Adds up the last 30 days for each giver: three stickers make 450. The five highest sums are
 * kept, and equal sums stay in the order the givers were first met.
 */
function topSupporters(call: ApiCall, creator: User): JsonMap[] {
  const values = new Map<number, number>();
  for (const { user_id } of supportSince(call, creator, call.now - 30 * DAY)) {
    values.set(user_id, (values.get(user_id) ?? 0) + SUPPORT_VALUE);
  }
  return [...values]
    .sort(([, a], [, b]) => b - a)
    .slice(0, 5)
    .map(([id, value]) => ({ value, user: usersJson(call, [id])[0] }));
}

/**
 * With four stickers from this viewer, two of them in the last 30 days, lastPeriod is 300 and
 * total is 600.
 */
function ownSupport(call: ApiCall, creator: User, viewer: User): JsonMap {
  const valueSince = (since: number) =>
    supportSince(call, creator, since).filter(({ user_id }) => user_id === viewer.id).length *
    SUPPORT_VALUE;
  return { lastPeriod: valueSince(call.now - 30 * DAY), total: valueSince(0) };
}

function userFields(call: ApiCall): JsonMap {
  const { world, user: viewer } = call;
  const user = findUser(call);
  const games = [...world.games.values()].filter(({ developer_id }) => developer_id === user.id);
  const joined = world.memberships.targetsOf(user.id);
  const friendship = viewer && world.findFriendship(user.id, viewer.id);
  // The outer call fixes the kind of trophy; the inner one receives what the client asked for in
  // that field, which carries both the game filter and the paging position.
  const trophies = (ofGames: boolean) => (wanted: unknown) => {
    const { gameId } = (typeof wanted === 'object' ? wanted : {}) as JsonMap;
    const rows = achievementsOf(call, user, ofGames).filter(
      (row) => !gameId || world.trophies.get(row.trophy_id)?.game_id === Number(gameId),
    );
    // Paging follows the filter, so a page is filled from matching rows only. The position in the
    // list is the logged_on time, which is also the sort key.
    const page = pageBefore(rows, ({ logged_on }) => logged_on, wanted);
    return page.map((row) => achievementJson(world, row, viewer));
  };
  return askedFields(call, {
    user: () => userPageJson(world, user, viewer),
    // Null for a reader who isn't signed in as well as for two people without a friendship row.
    userFriendship: () => (friendship && viewer ? friendshipJson(world, friendship, viewer) : null),
    dogtags: () => userJson(world, user, viewer).dogtags,
    gameCount: () => games.length,
    gamesTeaser: () => games.slice(0, 5).map((game) => gameJson(world, game, viewer)),
    communityCount: () => joined.length,
    communities: () =>
      joined.slice(0, 5).flatMap((id) => {
        const community = world.communities.get(id);
        return community ? communityJson(world, community, viewer) : [];
      }),
    youtubeChannels: () => youtubeChannels(user),
    linkedAccounts: () => linkedAccounts(user),
    siteTrophyCount: () => achievementsOf(call, user, false).length,
    gameTrophyCount: () => achievementsOf(call, user, true).length,
    siteTrophies: trophies(false),
    gameTrophies: trophies(true),
    trophyGames: () => trophyGames(call, user),
    topSupporters: () => topSupporters(call, user),
    ownSupport: () => viewer && ownSupport(call, user, viewer),
    hasSales: () => user.is_creator,
  });
}

export function followUser(call: ApiCall, user: User): JsonMap {
  const { world, me, now } = call;
  // Compares objects and not ids, so the caller must pass the world's own user record and not a
  // copy.
  if (user === me || world.areApart(user.id, me.id)) return { success: false };
  // Counters, quest progress and the notification depend on the follow being new. Following twice
  // still answers success but changes nothing the second time.
  if (world.follows.add(me.id, user.id, now)) {
    user.follower_count += 1;
    me.following_count += 1;
    countDeed(world, me.id, 'follow');
    const id = world.newId();
    // Made for the notification alone; this function doesn't store it in the world.
    const subscription = { id, user_id: me.id, resource: 'User', resource_id: user.id, type: '' };
    tell(call, {
      user_id: user.id,
      type: 'user-follow',
      added_on: now,
      from: { resource: 'User', id: me.id },
      to: { resource: 'User', id: user.id },
      action: { resource: 'Subscription', id, model: () => subscription },
    });
  }
  return { success: true };
}

export function unfollowUser(world: World, follower: User, user: User) {
  // Without this check, unfollowing someone who wasn't followed would push both counters down,
  // even below zero.
  if (!world.follows.remove(follower.id, user.id)) return;
  user.follower_count -= 1;
  follower.following_count -= 1;
}

/** Ends a friendship, or takes back the request for one. */
export function endFriendship({ world, site }: ApiCall, friendship: Friendship) {
  world.friendships.delete(friendship.id);
  // Withdrawing or declining an open request stays silent; only people who were really friends are
  // reported as parted.
  if (friendship.accepted_on) site.events.emit('parted', friendship);
}

function askForFriendship(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const user = findUser(call);
  // The refusals share one answer, so the asker can't tell a closed setting from being kept apart.
  if (user === me || !user.settings.friend_requests_enabled || world.areApart(user.id, me.id)) {
    return { success: false };
  }
  let friendship = world.findFriendship(me.id, user.id);
  // An existing row is returned as it stands, whether open or accepted, so asking again makes no
  // second row and sends no second notification.
  if (!friendship) {
    const id = world.newId();
    friendship = {
      id,
      user_id: me.id,
      target_user_id: user.id,
      created_on: now,
      accepted_on: null,
    };
    world.friendships.set(id, friendship);
    tellOfFriendship(call, friendship, 'friendship-request');
  }
  return { success: true, userFriendship: friendshipJson(world, friendship, me) };
}

function tellOfFriendship(call: ApiCall, friendship: Friendship, type: string) {
  const { world, me, now } = call;
  const { user_id, target_user_id } = friendship;
  // Works for both directions: in a row from user 3 to user 8, the request is told to 8, and when
  // 8 accepts, 3 is told.
  const other = user_id === me.id ? target_user_id : user_id;
  tell(call, {
    user_id: other,
    type,
    added_on: now,
    from: { resource: 'User', id: me.id },
    to: { resource: 'User', id: other },
    action: {
      resource: 'UserFriendship',
      id: friendship.id,
      // Built for each viewer when called, so it shows the row's state at that time.
      model: (viewer) => friendshipJson(world, friendship, viewer),
    },
  });
}

function ownFriendship(call: ApiCall): Friendship {
  const friendship = call.world.friendships.get(call.id());
  const { id } = call.me;
  // A missing row gives undefined on both sides and so fails as well, which is what makes the cast
  // below hold. Outsiders get the same 404 as for a row that doesn't exist.
  if (friendship?.user_id !== id && friendship?.target_user_id !== id) throw new SiteError(404);
  return friendship as Friendship;
}

function acceptFriendship(call: ApiCall): JsonMap {
  const friendship = ownFriendship(call);
  // Only the person who was asked may accept; the sender is part of the row too and gets past
  // ownFriendship.
  if (friendship.target_user_id !== call.me.id) return { success: false };
  // Accepting again keeps the first date and sends neither the notification nor the event a second
  // time.
  if (!friendship.accepted_on) {
    friendship.accepted_on = call.now;
    tellOfFriendship(call, friendship, 'friendship-accept');
    call.site.events.emit('befriended', friendship);
  }
  return { success: true, userFriendship: friendshipJson(call.world, friendship, call.me) };
}

function friendFields(call: ApiCall): JsonMap {
  const { world, me } = call;
  const open = [...world.friendships.values()]
    .filter(({ accepted_on }) => accepted_on === null)
    .sort((a, b) => b.created_on - a.created_on);
  const incoming = open.filter(({ target_user_id }) => target_user_id === me.id);
  const outgoing = open.filter(({ user_id }) => user_id === me.id);
  const page = (rows: Friendship[]) => (wanted: unknown) =>
    pageBefore(rows, ({ created_on }) => created_on / 1000, wanted).map((row) =>
      friendshipJson(world, row, me),
    );
  return askedFields(call, {
    requests: page(incoming),
    pendings: page(outgoing),
    // Counts all open requests, not just those on the page returned.
    requestCount: () => incoming.length,
    pendingCount: () => outgoing.length,
  });
}

/** The lists behind a profile's counters. */
function people(call: ApiCall): JsonMap {
  const { world, params, query } = call;
  const user = findUser(call, 'name');
  const friends = [...world.friendships.values()].filter((row) => row.accepted_on !== null);
  const lists: Record<string, () => number[]> = {
    followers: () => world.follows.ownersOf(user.id),
    following: () => world.follows.targetsOf(user.id),
    friends: () =>
      friends.flatMap(({ user_id, target_user_id }) => {
        // A friend is whoever stands on the other side of the row. The empty array makes flatMap
        // drop rows that don't involve this user.
        if (user_id === user.id) return target_user_id;
        return target_user_id === user.id ? user_id : [];
      }),
  };
  const kind = params.kind ?? '';
  // A plain lookup would also find inherited names such as "toString"; the own-property check
  // sends those to the 404.
  const list = Object.hasOwn(lists, kind) ? lists[kind] : undefined;
  if (!list) throw new SiteError(404);
  return { users: usersJson(call, numberedPage(list(), query.get('page'), 20)) };
}

export const userRoutes: Routes = {
  '/mobile/user/:id': userFields,
  '/mobile/invite/:id': (call) => {
    const inviter = findUser(call);
    // Happens on every visit to the invite, whichever fields were asked for.
    call.rememberInviter(inviter);
    return askedFields(call, { user: () => userPageJson(call.world, inviter, call.user) });
  },
  'POST /web/profile/follow/:id': (call) => followUser(call, findUser(call)),
  'POST /web/profile/unfollow/:id': (call) => {
    unfollowUser(call.world, call.me, findUser(call));
    return { success: true };
  },
  'GET /web/profile/communities/:id': (call) => {
    // This path also fits the ":kind/:name" pattern below, where "communities" is not among the
    // lists and would give a 404.
    const { world, user } = call;
    const joined = world.memberships.targetsOf(findUser(call).id);
    const communities = joined.flatMap((id) => world.communities.get(id) ?? []);
    return { communities: communities.map((row) => communityJson(world, row, user)) };
  },
  'GET /web/profile/:kind/:name': people,
  '/mobile/friend': friendFields,
  'POST /mobile/friend/mark-requests-read': (call) => {
    // Clears only the mark; the requests themselves stay open.
    standingOf(call.world, call.me.id).hasNewFriendRequests = false;
    return { success: true };
  },
  'POST /web/dash/friends/requests/add/:id': askForFriendship,
  'POST /web/dash/friends/requests/accept/:id': acceptFriendship,
  'POST /web/dash/friends/requests/remove/:id': (call) => {
    // Serves both sides and all stages: the sender withdraws, the receiver declines, or either one
    // ends an accepted friendship.
    endFriendship(call, ownFriendship(call));
    return { success: true };
  },
  'GET /web/library/games/developer/:id': (call) => {
    const { world, query, user } = call;
    const developer = findUser(call);
    const games = [...world.games.values()].filter((game) => game.developer_id === developer.id);
    const page = numberedPage(games, query.get('page'), 20);
    return { games: page.map((game) => gameJson(world, game, user)) };
  },
  '/mobile/user-trophy/:kind/:id': (call) => {
    const { world, user } = call;
    const row = world.achievements.get(call.id());
    if (!row) throw new SiteError(404);
    // The path gives the id of one person's achievement; everyone who holds the same trophy is
    // found through its trophy_id.
    const owners = [...world.achievements.values()].filter((o) => o.trophy_id === row.trophy_id);
    return askedFields(call, {
      trophy: () => achievementJson(world, row, user),
      knownUsers: () =>
        usersJson(
          call,
          knownAmong(
            call,
            owners.map(({ user_id }) => user_id),
          ),
        ),
      // Three owners among 40 users make 7.5, which is rounded to 8.
      achievedPercentage: () => Math.round((owners.length * 100) / world.users.size),
    });
  },
};
