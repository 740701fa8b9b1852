/*
 * Ties the people of the world together at random: follows, memberships and likes for everybody,
 * then friendships, requests, gifts and belongings for users 1 to 3. It draws from the users,
 * games, realms, communities, posts and stickers that exist, so it must run after these were
 * added. Some of the rows are left unaccepted on purpose of state: standingOf reads them as new
 * requests.
 */
import { Dice } from './dice.ts';
import { writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { rolePermissions } from './relations.ts';
import { DAY, HOUR } from './times.ts';

/** How people are tied to each other and to what they like. */
export function addTies(world: World, now: number) {
  const dice = new Dice('ties');
  const people = [...world.users.keys()];
  for (const user of people) {
    const others = people.filter((id) => id !== user);
    // Users 1 to 3 follow eighteen people each; the others get a drawn number.
    const many = user <= 3 ? 18 : dice.between(2, 16);
    for (const id of dice.some(others, many))
      world.follows.add(user, id, now - dice.between(1, 300) * DAY);
    for (const id of dice.some([...world.games.keys()], dice.between(1, 8)))
      world.gameFollows.add(user, id, now);
    for (const id of dice.some([...world.realms.keys()], dice.between(1, 6)))
      world.realmFollows.add(user, id, now);
    for (const id of dice.some([...world.communities.keys()], dice.between(2, 7)))
      world.memberships.add(user, id, now);
    for (const id of dice.some([...world.posts.keys()], dice.between(5, 60))) {
      // Drawn posts that aren't active are skipped and not replaced, so a person may like fewer
      // than were drawn.
      if (world.posts.get(id)?.status !== 'active') continue;
      world.postLikes.add(user, id, {
        id: world.newId(),
        added_on: now - dice.between(1, 900) * HOUR,
      });
    }
  }
  // The draw above may have missed an owner's own community, so every owner is made a member here.
  for (const community of world.communities.values())
    world.memberships.add(community.owner_id, community.id, now);
  for (const user of [1, 2, 3]) addOwnTies(world, dice, user, now);
  // The accounts that people sign in with can send gifts to each other.
  for (const [user_id, target_user_id] of [
    [1, 2],
    [1, 3],
    [2, 3],
  ] as const) {
    const id = world.newId();
    const created_on = now - 400 * DAY;
    world.friendships.set(id, {
      id,
      user_id,
      target_user_id,
      created_on,
      accepted_on: created_on + HOUR,
    });
  }
}

const shouts = [
  'Just passing by to say your last post made me laugh in a waiting room.',
  'hi!! are you still looking for testers? 👀',
  'Found your profile because of the frog. Stayed because of the frog.',
];

/** Friends, requests and the like for the accounts that people sign in with. */
function addOwnTies(world: World, dice: Dice, user: number, now: number) {
  // Leaves out users 1 to 3, whose friendships with each other are added in addTies; drawing them
  // here could make a second one. The first fourteen become friends or requests and the fifteenth
  // is blocked.
  const others = dice.some(
    [...world.users.keys()].filter((id) => id > 3),
    16,
  );
  // Index 0 to 8 are accepted friends. 9 to 11 asked this user and still wait for an answer, and
  // 12 and 13 were asked by this user and haven't answered.
  others.slice(0, 14).forEach((other, i) => {
    const created_on = now - (i + 1) * DAY;
    const accepted_on = i < 9 ? created_on + HOUR : null;
    // The first friend was asked, and said yes.
    const asked = i > 0 && i < 12;
    const id = world.newId();
    world.friendships.set(id, {
      id,
      user_id: asked ? other : user,
      target_user_id: asked ? user : other,
      created_on,
      accepted_on,
    });
  });
  // Index 14 lies outside the slice above, so nobody is both friend and blocked. The fallback id
  // is for a world with too few people.
  world.userBlocks.add(user, others[14] ?? 9, now - 20 * DAY);
  shouts.forEach((text, i) => {
    world.addComment({
      resource: 'User',
      resource_id: user,
      user_id: others[i] ?? 4,
      content: writeDocument('user-comment', text, now),
      posted_on: now - (i + 1) * 9 * HOUR,
      base_votes: i,
    });
  });
  const id = world.newId();
  // An open invitation: accepted_on is null, which makes standingOf report a new collaboration
  // request. Users 1 to 3 are invited to communities 206 to 208.
  world.collaborators.set(id, {
    id,
    resource: 'Community',
    resource_id: 205 + user,
    user_id: user,
    role: 'moderator',
    perms: rolePermissions.moderator ?? [],
    added_on: now - 5 * HOUR,
    accepted_on: null,
  });
  const gift = world.newId();
  world.gifts.set(gift, {
    id: gift,
    from_user_id: others[2] ?? 4,
    to_user_id: user,
    product_type: 'Avatar_Frame',
    product_id: 803,
    added_on: now - 3 * HOUR,
  });
  world.give(user, 'Avatar_Frame', 801);
  // One loan still runs for five hours and the next ended two days ago, so both cases exist.
  lend(world, user, 805, now + 5 * HOUR);
  lend(world, user, 804, now - 2 * DAY);
  world.give(user, 'Background', 821);
  world.give(user, 'Background', 823);
  // Three of the four ids that addStickers gives to its packs; 653 is left out.
  for (const pack of [651, 652, 654]) world.give(user, 'Sticker_Pack', pack);
  for (const sticker of dice.some([...world.stickers.keys()], 14)) {
    world.stickerStock.add(user, sticker, { count: dice.between(1, 9) });
    // The count can pass 50, where the mastery in stickerJson reaches its cap of 100.
    world.stickersPlaced.add(user, sticker, { count: dice.between(0, 55) });
  }
}

/**
 * The frame is given like an owned one, and its end is kept apart under a key such as
 * "1/Avatar_Frame/805". Both calls have to name the same frame.
 */
function lend(world: World, user: number, frame: number, until: number) {
  world.give(user, 'Avatar_Frame', frame);
  world.loans.set(`${user}/Avatar_Frame/${frame}`, until);
}
