/*
 * Gives two communities helpers and blocked people, and fills the first channel of a third with
 * posts. It picks from users, posts, communities and channels that are already in the world, so it
 * has to run after they are added. Each block is stored and also written to the audit log.
 */
import { audit } from './auditLog.ts';
import { channelsOf } from './communities.ts';
import type { World } from './index.ts';
import { userJson } from './people.ts';
import { rolePermissions } from './relations.ts';
import { DAY } from './times.ts';

/** Those whose owners can sign in: there people see how a community is run. */
const BUSY = ['game-jams', 'lampwick-keepers'];
/** Its log of progress never ends. */
const ENDLESS = 'show-your-work';

/** The people who help to run the busy communities, and those who are blocked there. */
export function addCommunityStaff(world: World, now: number) {
  for (const community of world.communities.values()) {
    // Stands before the check for busy communities, because this one isn't among them and would be
    // skipped.
    if (community.path === ENDLESS) fillFirstChannel(world, community.id);
    if (!BUSY.includes(community.path)) continue;
    // Leaves out the ids up to 3 plus a remainder. The busy communities have the ids 204 and 211,
    // which both leave 1, so people start above id 4.
    const people = [...world.users.keys()].filter((id) => id > 3 + (community.id % 7));
    people.slice(0, 3).forEach((user_id, i) => {
      const role = i === 0 ? 'collaborator' : 'moderator';
      const added_on = now - (40 + i) * DAY;
      const id = world.newId();
      world.collaborators.set(id, {
        id,
        resource: 'Community',
        resource_id: community.id,
        user_id,
        role,
        perms: rolePermissions[role] ?? [],
        added_on,
        accepted_on: i < 2 ? added_on + DAY : null,
      });
      // All three become members, even the third, whose invitation is still open and gives no
      // perms until it is accepted.
      world.memberships.add(user_id, community.id, added_on);
    });
    // The next three in the same list, so nobody is both a helper and blocked. They were blocked
    // 3, 6 and 9 days ago.
    people.slice(3, 6).forEach((user_id, i) => {
      const reason = ['spam', 'Posts about the same goose every day', 'abuse'][i];
      const id = world.newId();
      const blocked_on = now - (i + 1) * 3 * DAY;
      world.communityBlocks.set(id, {
        id,
        resource_id: community.id,
        user_id,
        by_id: community.owner_id,
        reason,
        blocked_on,
        expires_on: i === 1 ? null : now + 4 * DAY,
      });
      const user = world.users.get(user_id);
      audit(world, {
        community_id: community.id,
        type: 'block/user',
        user_id: community.owner_id,
        added_on: blocked_on,
        extra: {},
        // A function, so that the user is described for whoever reads the log.
        resource: (viewer) => ({
          id,
          resource: 'Community',
          resource_id: community.id,
          reason,
          blocked_on,
          user: user && userJson(world, user, viewer),
        }),
      });
    });
  }
}

function fillFirstChannel(world: World, community_id: number) {
  const [channel] = channelsOf(world, community_id);
  if (!channel) return;
  for (const post of world.posts.values()) {
    // Posts that are in a community already stay where they are.
    if (post.communities.length > 0 || post.status !== 'active') continue;
    const place = { community_id, channel_id: channel.id, added_on: post.added_on };
    post.communities = [{ id: world.newId(), ...place, featured_on: null }];
  }
}
