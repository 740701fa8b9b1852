/*
 * Makes the users of the world and gives them out as JSON in three sizes, each built on the one
 * before: a user in a list, the whole page, and the record for the user alone. The private
 * settings are added only in the last, so what goes into the smaller two can be seen by others.
 * `addPeople` takes the cast in order, starts each person from `newUser` and lays the person's own
 * values over that. Its dice are shared by the whole cast, so one more draw for somebody changes
 * everybody after them.
 */
import type { JsonMap } from '../site/requests.ts';
import { cast, themes } from './cast.ts';
import { Dice } from './dice.ts';
import { type Document, documentText, writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { drawnPicture, type Picture, pictureJson, shownUrl } from './pictures.ts';
import { DAY, HOUR } from './times.ts';

export interface Theme {
  id: number;
  /**
   * The place of the preset in the list of themes, counted from 1.
   */
  theme_preset_id: number | null;
  highlight: string;
  backlight: string;
  notice: string;
  tint: string | null;
  /**
   * Always null in the themes that are made here.
   */
  custom: string | null;
}

interface Timeout {
  id: number;
  expires_on: number;
  reason: string;
  reason_template: string;
  resource_content: string;
}

export interface User {
  id: number;
  username: string;
  display_name: string;
  permission_level: number;
  is_creator: boolean;
  /** The points of their level, which takes 650. */
  creator_experience: number;
  created_on: number;
  name: string;
  web_site: string;
  /** 0 is a banned account. */
  status: number;
  is_verified: boolean;
  is_partner: boolean;
  is_brand: boolean;
  avatar: Picture | null;
  header: Picture | null;
  theme: Theme | null;
  bio: Document | null;
  /**
   * Free texts and pronouns mixed; `dogtagsJson` tells them apart by comparing with `pronouns`.
   */
  dogtags: string[];
  follower_count: number;
  following_count: number;
  comment_count: number;
  like_count: number;
  level: number;
  /**
   * Points within the present level, out of 1000: `userJson` divides by 10 for the percentage, so
   * 375 shows as 37.
   */
  experience: number;
  /**
   * Null for no frame. An id that is not in `world.avatarFrames` is shown as no frame, too.
   */
  avatar_frame_id: number | null;
  timeout: Timeout | null;
  email_address: string;
  /** Whose invitation they came with, until they have been told that they follow them. */
  invited_by: number | null;
  /** When they last took another username, which they can do once a week. */
  renamed_on: number;
  /** Somebody took their bio for spam. */
  is_bio_locked: boolean;
  /** The values of the account's settings screens. */
  settings: JsonMap;
}

/**
 * Upper and lower case count as the same, so two names that differ only in case can't both be
 * found: the first user in the world wins. It goes through all users on each call.
 */
export function findUserByName(world: World, username: string): User | undefined {
  const wanted = username.toLowerCase();
  return [...world.users.values()].find((user) => user.username.toLowerCase() === wanted);
}

/**
 * The place in this list makes the id that forms send, so a new one belongs at the end; anywhere
 * else it would shift the ids after it.
 */
export const pronouns = ['she/her', 'he/him', 'they/them', 'it/its', 'ask me'];

/** Pronouns have the same numbers for everybody, so that forms can offer them. */
function dogtagsJson({ id, dogtags }: User): JsonMap[] {
  return dogtags.map((text, i) => {
    // 'he/him' is second in the list and has the id 2 for everybody. Any other text gets an id
    // from its owner: the second tag of user 7 is 7 * 100 + 1 = 701.
    const known = pronouns.indexOf(text);
    return { text, ids: [known >= 0 ? known + 1 : id * 100 + i] };
  });
}

/**
 * The part of the settings that others may see. A key added here shows up wherever a user is told.
 */
const publicSettings = [
  'shouts_enabled',
  'friend_requests_enabled',
  'liked_posts_enabled',
  'mentions_setting',
];

/** A user as somebody sees them beside a post or in a list; what lies between the two is told too. */
export function userJson(world: World, user: User, viewer?: User): JsonMap {
  // Both are asked in both directions, viewer to user and back. Without a viewer all four answers
  // are false.
  const { follows, userBlocks } = world;
  const frame = user.avatar_frame_id && world.avatarFrames.get(user.avatar_frame_id);
  return {
    id: user.id,
    type: 'User',
    name: user.name,
    web_site: user.web_site,
    display_name: user.display_name,
    username: user.username,
    permission_level: user.permission_level,
    img_avatar: user.avatar && shownUrl(user.avatar, 200),
    url: `/@${user.username}`,
    slug: user.username,
    dogtags: dogtagsJson(user),
    status: user.status,
    is_verified: user.is_verified,
    is_partner: user.is_partner,
    is_brand: user.is_brand,
    is_creator: user.is_creator,
    created_on: user.created_on,
    theme: user.theme,
    follower_count: user.follower_count,
    following_count: user.following_count,
    comment_count: user.comment_count,
    like_count: user.like_count,
    is_following: viewer ? follows.has(viewer.id, user.id) : false,
    follows_you: viewer ? follows.has(user.id, viewer.id) : false,
    is_blocked: viewer ? userBlocks.has(viewer.id, user.id) : false,
    blocked_you: viewer ? userBlocks.has(user.id, viewer.id) : false,
    level: user.level,
    experience: user.experience,
    experience_next: 1000,
    level_next_percentage: Math.floor(user.experience / 10),
    avatar_media_item: pictureJson(user.avatar),
    disable_gravatar: false,
    can_join_communities: true,
    can_create_communities: true,
    avatar_frame: frame || null,
    ...Object.fromEntries(publicSettings.map((key) => [key, user.settings[key]])),
  };
}

/** The whole page of a user. */
export function userPageJson(world: World, user: User, viewer?: User): JsonMap {
  // Every post of the user, with drafts among them; the count below takes only those that are
  // active and no longer being prepared.
  const posts = [...world.posts.values()].filter((post) => post.user_id === user.id);
  const games = [...world.games.values()].filter((game) => game.developer_id === user.id);
  return {
    ...userJson(world, user, viewer),
    header_media_item: pictureJson(user.header),
    bio_content: documentText(world, user.bio, viewer),
    post_count: posts.filter(({ status, preparing }) => status === 'active' && !preparing).length,
    game_count: games.length,
    video_count: 0,
  };
}

/** The signed-in user's own record, with the settings that nobody else sees. */
export function ownUserJson(world: World, user: User): JsonMap {
  // The user is their own viewer here. The settings come after the page, so they win where a key
  // is in both.
  return {
    ...userPageJson(world, user, user),
    ...user.settings,
    email_address: user.email_address,
    timeout: user.timeout,
  };
}

/**
 * By place in the cast: the first three people get one, the others can't sign in with a password
 * from here.
 */
const passwords = ['demo-pass', 'staff-pass', 'creator-pass'];

/**
 * The switches that `newUser` turns on for a new account, all of them.
 */
const notifySettings = [
  'notify_shouts',
  'notify_comments',
  'notify_comment_replies',
  'notify_ratings',
  'notify_game_follows',
  'notify_user_follows',
  'notify_user_uploads',
  'notify_private_messages',
  'notify_friendships',
  'notify_forum_posts',
  'notify_followed_game_updates',
  'notify_sales',
  'notify_collaborator_invites',
  'notify_mentions',
  'notify_qv_news',
  'notify_qv_recommendations',
];

/**
 * A full record with plain values, not yet stored: the caller has to put it into `world.users`.
 * `addPeople` builds on it too, so a new field of `User` needs its first value here.
 */
export function newUser(id: number, username: string, now: number): User {
  return {
    id,
    username,
    display_name: username,
    permission_level: 0,
    is_creator: false,
    creator_experience: 380,
    created_on: now,
    name: '',
    web_site: '',
    status: 1,
    is_verified: false,
    is_partner: false,
    is_brand: false,
    avatar: null,
    header: null,
    theme: null,
    bio: null,
    dogtags: [],
    follower_count: 0,
    following_count: 0,
    comment_count: 0,
    like_count: 0,
    level: 1,
    experience: 0,
    avatar_frame_id: null,
    timeout: null,
    email_address: `${username}@mail.example`,
    invited_by: null,
    renamed_on: 0,
    is_bio_locked: false,
    settings: {
      shouts_enabled: true,
      friend_requests_enabled: true,
      liked_posts_enabled: true,
      mentions_setting: 1,
      newsletter: true,
      paypal_id: '',
      paypal_email_address: '',
      revenue_percentage: 90,
      revenue_payout_minimum: 5000,
      revenue_wallet_maximum: 50000,
      ...Object.fromEntries(notifySettings.map((key) => [key, true])),
    },
  };
}

/** Games that people put at the top of their profile. */
const headers = [
  'cat-onsen',
  'hay-velocity',
  'inn-of-last-snow',
  'last-boat-home',
  'pockets-of-the-deep',
  'sundial-kids',
  'tin-orbit',
];

export function addPeople(world: World, now: number) {
  const dice = new Dice('people');
  cast.forEach(({ username, name, bio, marks = '', dogtags = [] }, index) => {
    // Between 30 days and a little over six years ago, with some hours on top so that accounts
    // don't all begin at the same time of day.
    const created_on = now - dice.between(30, 2200) * DAY - dice.between(0, 23) * HOUR;
    // The id is the place in the cast plus one. Other code counts on 1, 2 and 3 for the first
    // three, so new people belong at the end.
    const user = newUser(index + 1, username, created_on);
    // Verified people and partners get the larger follower and like numbers below.
    const known = marks.includes('v') || marks.includes('p');
    // Lays the person's values over the plain ones; `satisfies` has the compiler catch a
    // misspelled field, which `Object.assign` would take. The second of every three people has no
    // header. The account `creator` took its name four days ago, still within the week of
    // `renamed_on`, and starts with a locked bio.
    Object.assign(user, {
      display_name: name,
      name,
      permission_level: username === 'staff' ? 5 : 0,
      is_creator: marks.includes('c'),
      is_verified: marks.includes('v'),
      is_partner: marks.includes('p'),
      is_brand: marks.includes('b'),
      avatar: drawnPicture(`people/face-${index + 1}`, 'user-avatar', created_on, user.id),
      header: index % 3 === 1 ? null : headerOf(dice, user),
      bio: bio ? writeDocument('user-bio', bio, created_on) : null,
      dogtags,
      web_site: marks.includes('c') ? `https://${username.replace(/\W|_/g, '')}.example` : '',
      follower_count: dice.crowd(known ? 4000 : 60, 1_284_903),
      following_count: dice.between(3, 480),
      comment_count: 0,
      like_count: dice.crowd(known ? 9000 : 200, 4_000_000),
      renamed_on: username === 'creator' ? now - 4 * DAY : 0,
      is_bio_locked: username === 'creator',
      level: dice.between(2, 61),
      experience: dice.between(20, 980),
    } satisfies Partial<User>);
    // Three of four people get a theme; the fourth, the eighth and so on keep null. The index
    // picks it, so no dice are used.
    if (index % 4 !== 3) user.theme = themeOf(dice, user.id, index);
    world.users.set(user.id, user);
    const password = passwords[index];
    // Passwords are kept beside the users, not in them, so no user JSON can contain one.
    if (password) world.passwords.set(user.id, password);
  });
}

/**
 * Reads the id and the date from the user, which `newUser` has set by the time this is called.
 */
function headerOf(dice: Dice, user: User): Picture {
  const name = `games/${dice.pick(headers)}-header`;
  return drawnPicture(name, 'user-header', user.created_on, user.id);
}

/**
 * With an index the choice is fixed and starts over after the last theme; without one the dice are
 * drawn once.
 */
export function themeOf(dice: Dice, id: number, index?: number): Theme {
  const at = index === undefined ? dice.between(0, themes.length - 1) : index % themes.length;
  const { highlight = 'ccff00', backlight = '2f7f6f', notice = 'ff3fac', tint } = themes[at] ?? {};
  const theme_preset_id = at + 1;
  return { id, theme_preset_id, highlight, backlight, notice, tint: tint ?? null, custom: null };
}
