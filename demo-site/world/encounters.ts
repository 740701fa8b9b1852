/*
 * Adds four accounts in unusual states to a world that is already filled: one with a very long
 * name, one with a hundred posts, one with status 0 that user 1 follows, and one that blocks user
 * 1. An inner helper stores each account and returns the same object, so later assignments to it
 * reach the stored row. The games must be there first, because the daily posts look one up by
 * slug.
 */
import { Dice } from './dice.ts';
import { writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { newUser, themeOf, type User } from './people.ts';
import { drawnPicture } from './pictures.ts';
import { newPost } from './posts.ts';
import { DAY, HOUR } from './times.ts';

const FIRST_ID = 501;
const FIRST_POST_ID = 5000;
const POSTS = 100;

/** The people whom others seldom meet, though each of them happens on a real site. */
export function addEncounters(world: World, now: number) {
  const dice = new Dice('encounters');
  const joined = now - 700 * DAY;
  const add = (username: string, display_name: string, more: Partial<User> = {}) => {
    // Counts the users numbered 501 or higher, so with none there the first gets 501 and the next
    // 502. The id is free only while those users are numbered without gaps.
    const id = FIRST_ID + [...world.users.keys()].filter((known) => known >= FIRST_ID).length;
    const user = { ...newUser(id, username, joined), display_name, ...more };
    world.users.set(id, user);
    return user;
  };

  add(
    'maximiliana_featherstonehaugh',
    'Maximiliana Featherstonehaugh-Wintergreen of Upper Quagmire',
    {
      created_on: now - HOUR,
    },
  );

  const daily = add('a_tile_a_day', 'A Tile a Day', { follower_count: 812, like_count: 20_417 });
  daily.avatar = drawnPicture('people/face-21', 'user-avatar', joined, daily.id);
  daily.header = drawnPicture('shots/tentMint', 'user-header', joined, daily.id);
  daily.theme = themeOf(dice, daily.id);
  const builtFromTiles = [...world.games.values()].find(({ slug }) => slug === 'hexwright');
  const scenes = ['campfire', 'blossomLake', 'tentMint', 'rooftops', 'goldenWood', 'dunes'];
  for (let day = 1; day <= POSTS; day++) {
    // Post 1 gets id 5001 and a date 599 days ago, post 100 gets id 5100 and a date 500 days ago,
    // so all of them come after the joining date.
    const post = newPost(FIRST_POST_ID + day, daily.id, now - (600 - day) * DAY);
    post.lead = writeDocument('emberlit-post-lead', `Tile ${day} of ${POSTS}.`, post.added_on);
    post.media = [drawnPicture(`shots/${scenes[day % scenes.length]}`, 'post-image', now)];
    post.game_id = builtFromTiles?.id ?? null;
    post.like_count = dice.between(3, 400);
    world.posts.set(post.id, post);
  }

  const banned = add('free_gems_4_u', 'FREE GEMS 4 U', { status: 0 });
  const friendship = { id: world.newId(), user_id: banned.id, target_user_id: 1 };
  const created_on = now - 90 * DAY;
  world.friendships.set(friendship.id, { ...friendship, created_on, accepted_on: created_on });
  world.follows.add(1, banned.id, now - 90 * DAY);

  const hermit = add('gone_fishing', 'Gone Fishing', { follower_count: 3, like_count: 41 });
  hermit.avatar = drawnPicture('people/face-30', 'user-avatar', joined, hermit.id);
  world.userBlocks.add(hermit.id, 1, now - 12 * DAY);
  hermit.settings.liked_posts_enabled = false;
}
