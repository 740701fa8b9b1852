import type { JsonMap } from '../site/requests.ts';
import { type Community, communityPageJson } from './communities.ts';
import { type Game, gameJson } from './games.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';

export interface Friendship {
  id: number;
  user_id: number;
  target_user_id: number;
  created_on: number;
  accepted_on: number | null;
}

export interface Collaborator {
  id: number;
  resource: 'Community' | 'Game';
  resource_id: number;
  user_id: number;
  role: string;
  perms: string[];
  added_on: number;
  accepted_on: number | null;
}

/** How two people stand, as one of them sees it: 0 nothing, 1 asked, 2 was asked, 3 friends. */
export function friendshipState(friendship: Friendship | undefined, viewerId: number): number {
  if (!friendship) return 0;
  if (friendship.accepted_on) return 3;
  return friendship.user_id === viewerId ? 1 : 2;
}

export function friendshipJson(world: World, friendship: Friendship, viewer: User): JsonMap {
  const user = world.users.get(friendship.user_id);
  const target = world.users.get(friendship.target_user_id);
  return {
    ...friendship,
    declined_on: null,
    user: user && userJson(world, user, viewer),
    target_user: target && userJson(world, target, viewer),
    state: friendshipState(friendship, viewer.id),
  };
}

/** The permissions of each role. */
export const rolePermissions: Record<string, string[]> = {
  collaborator: ['all'],
  moderator: ['community-features', 'community-posts', 'community-blocks', 'community-comments'],
};

function resourceOf(world: World, { resource, resource_id }: Collaborator) {
  return resource === 'Game'
    ? { game: world.games.get(resource_id) }
    : { community: world.communities.get(resource_id) };
}

export function collaboratorJson(world: World, row: Collaborator, viewer?: User): JsonMap {
  const { game, community } = resourceOf(world, row) as { game?: Game; community?: Community };
  const user = world.users.get(row.user_id);
  const model = game
    ? gameJson(world, game, viewer)
    : community
      ? communityPageJson(world, community, viewer)
      : null;
  return {
    ...row,
    status: row.accepted_on ? 'active' : 'invited',
    resource_model: model,
    community: community ? model : null,
    game: game ? model : null,
    user: user ? userJson(world, user, viewer) : null,
  };
}
