/*
 * Serves a game's page and lets people follow the game. The page is described as one function per
 * field, with the followers the viewer knows worked out beforehand because two fields use them. A
 * follow changes the gameFollows relation and the count stored on the game, then tells the
 * developer; an unfollow reverses the first two and tells nobody.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import { numberedPage } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tell } from '../site/tell.ts';
import { communityJson } from '../world/communities.ts';
import { type Game, gameJson, gameMediaJson, gamePageJson } from '../world/games.ts';
import { isPublic } from '../world/posts.ts';
import { knownAmong, linkedAccounts, usersJson } from './users.ts';

/**
 * The id comes from the route unless the caller passes another, as follow does with the one in the
 * body. A value that is no number finds nothing and gives the 404.
 */
function findGame(call: ApiCall, id = call.id()): Game {
  const game = call.world.games.get(id);
  if (!game) throw new SiteError(404);
  return game;
}

function follow(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const game = findGame(call, Number(call.body.game_id));
  // Count and message depend on add reporting a new follow; otherwise the reply is still a success
  // but nothing else happens.
  if (world.gameFollows.add(me.id, game.id, now)) {
    game.follower_count += 1;
    // Drawn once outside the model function, so the entry has the same id for every viewer it is
    // built for.
    const id = world.newId();
    tell(call, {
      user_id: game.developer_id,
      type: 'game-follow',
      added_on: now,
      from: { resource: 'User', id: me.id },
      to: { resource: 'Game', id: game.id },
      action: {
        resource: 'GameLibraryGame',
        id,
        model: (viewer) => {
          const entry = { id, user_id: me.id, game_id: game.id, added_on: now };
          return { ...entry, game: gameJson(world, game, viewer) };
        },
      },
    });
  }
  return { success: true };
}

export const gameRoutes: Routes = {
  '/mobile/game/:id': (call) => {
    const { world, user } = call;
    const game = findGame(call);
    const known = knownAmong(call, world.gameFollows.ownersOf(game.id));
    return askedFields(call, {
      game: () => {
        // A game without a community looks up id 0, which therefore must not belong to a real one.
        const community = world.communities.get(game.community_id ?? 0);
        return {
          ...gamePageJson(world, game, user),
          community: community ? communityJson(world, community, user) : null,
        };
      },
      mediaItems: () => gameMediaJson(game),
      viewCount: () => game.view_count,
      postCount: () =>
        [...world.posts.values()].filter((post) => post.game_id === game.id && isPublic(post))
          .length,
      linkedAccounts: () => {
        const maker = world.users.get(game.developer_id);
        return maker ? linkedAccounts(maker) : [];
      },
      // Shows at most five faces, while the count beside it covers all known followers.
      knownFollowers: () => usersJson(call, known.slice(0, 5)),
      knownFollowerCount: () => known.length,
    });
  },
  'POST /web/library/games/add/followed': follow,
  'POST /web/library/games/remove/followed/:id': (call) => {
    const game = findGame(call);
    if (call.world.gameFollows.remove(call.me.id, game.id)) game.follower_count -= 1;
    return { success: true };
  },
  'GET /web/discover/games/followers/:id': (call) => {
    const followers = call.world.gameFollows.ownersOf(findGame(call).id);
    // Cuts out twenty followers first, so only these are converted.
    return { users: usersJson(call, numberedPage(followers, call.query.get('page'), 20)) };
  },
};
