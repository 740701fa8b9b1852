/*
 * Answers the pages on which people find things: the galaxy page, the search, and a realm with its
 * follow buttons. The reading handlers gather the rows they need from the world's maps first and
 * then describe the reply as one function per field, so a list and its count rest on the same
 * rows. Following and unfollowing touch two places, the realmFollows relation and the number
 * stored on the realm, and these have to stay in step.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import { listWish, numberedPage } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { communityJson } from '../world/communities.ts';
import { gameJson } from '../world/games.ts';
import { userJson } from '../world/people.ts';
import { isPublic, postJson } from '../world/posts.ts';
import { type Realm, realmJson } from '../world/realms.ts';
import { knownAmong, usersJson } from './users.ts';

/**
 * Realms are keyed by id, so a path needs a scan through all of them. Callers get a realm or a
 * 404, never undefined.
 */
function fetchRealmByPath(call: ApiCall): Realm {
  const realm = [...call.world.realms.values()].find(({ path }) => path === call.params.path);
  if (!realm) throw new SiteError(404);
  return realm;
}

/** Lists whose "pos" is the number of the page. */
const page = <T>(rows: T[], json: (row: T) => JsonMap) => {
  // The rows are bound now and the wish for a page comes later. Cutting happens before json runs,
  // so only the rows of one page are converted.
  return (wanted: unknown) => {
    const { perPage, pos } = listWish(wanted);
    return numberedPage(rows, pos, perPage).map(json);
  };
};

function realmFields(call: ApiCall): JsonMap {
  const { world, user } = call;
  const realm = fetchRealmByPath(call);
  const known = knownAmong(call, world.realmFollows.ownersOf(realm.id));
  return askedFields(call, {
    realm: () => realmJson(world, realm, user),
    communities: () =>
      realm.community_paths.flatMap((path, i) => {
        // A path without a community is dropped from the list instead of failing the whole realm.
        const community = [...world.communities.values()].find((row) => row.path === path);
        if (!community) return [];
        return {
          id: realm.id * 10 + i,
          realm_id: realm.id,
          community: communityJson(world, community, user),
          added_on: realm.added_on,
        };
      }),
    knownFollowers: () => usersJson(call, known.slice(0, 5)),
    knownFollowerCount: () => known.length,
  });
}

function galaxy(call: ApiCall): JsonMap {
  const { world, user } = call;
  const byCreators = [...world.posts.values()].filter(
    (post) =>
      isPublic(post) &&
      (post.media.length > 0 || post.videos.length > 0) &&
      world.users.get(post.user_id)?.is_creator,
  );
  return askedFields(call, {
    realms: page([...world.realms.values()], (realm) => realmJson(world, realm, user)),
    // These are the first twelve in the order of the posts map; nothing sorts them by date or
    // likes.
    creatorPosts: () => byCreators.slice(0, 12).map((post) => postJson(world, post, user)),
  });
}

/** The app encodes what it searches for before it sends it. */
function searchText(call: ApiCall): string {
  try {
    // A stray percent sign, as in "50% off", makes decodeURIComponent throw; the text is then
    // searched for as it came.
    return decodeURIComponent(call.text('q')).trim().toLowerCase();
  } catch {
    return call.text('q').trim().toLowerCase();
  }
}

function search(call: ApiCall): JsonMap {
  const { world, user } = call;
  const query = searchText(call);
  // The query is already in lower case, so only the row's texts are lowered here. An empty query
  // is contained in every text and so matches all rows.
  const find = <T>(rows: Iterable<T>, textsOf: (row: T) => string[]) =>
    [...rows].filter((row) => textsOf(row).some((text) => text.toLowerCase().includes(query)));
  const users = find(world.users.values(), (row) => [`@${row.username}`, row.display_name]);
  const games = find(world.games.values(), (row) => [row.title, row.slug]);
  const communities = find(world.communities.values(), (row) => [row.name, row.path]);
  const realms = find(world.realms.values(), (row) => [row.name, row.path]);
  return askedFields(call, {
    users: page(users, (row) => userJson(world, row, user)),
    games: page(games, (row) => gameJson(world, row, user)),
    communities: page(communities, (row) => communityJson(world, row, user)),
    realms: page(realms, (row) => realmJson(world, row, user)),
    userCount: () => users.length,
    gameCount: () => games.length,
    communityCount: () => communities.length,
    realmsCount: () => realms.length,
  });
}

export const discoverRoutes: Routes = {
  '/mobile/galaxy': galaxy,
  '/mobile/search': search,
  '/mobile/realm/:path': realmFields,
  'POST /web/realms/follow/:path': (call) => {
    const realm = fetchRealmByPath(call);
    // The count moves only when add reports a new follow; unfollowing does the same with remove.
    if (call.world.realmFollows.add(call.me.id, realm.id, call.now)) realm.follower_count += 1;
    return { success: true };
  },
  'POST /web/realms/unfollow/:path': (call) => {
    const realm = fetchRealmByPath(call);
    if (call.world.realmFollows.remove(call.me.id, realm.id)) realm.follower_count -= 1;
    return { success: true };
  },
};
