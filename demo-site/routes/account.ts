/*
 * Answers the requests of a member's settings screens: profile, theme, password, e-mail and push
 * choices, blocked people and reports. `accountRoutes` maps a method and path to a handler that
 * takes the call and returns plain JSON. The handlers change `me` and `world` directly, so a
 * change is visible to the next request without a separate save. Refused input mostly comes back
 * as `success: false`, often with the field named under `errors`, while the name checks throw a
 * `SiteError` instead.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { themes } from '../world/cast.ts';
import { communityJson } from '../world/communities.ts';
import { readDocument } from '../world/documents.ts';
import {
  findUserByName,
  ownUserJson,
  pronouns,
  type Theme,
  type User,
  userJson,
} from '../world/people.ts';
import { ownedJson } from '../world/shop.ts';
import { standingOf } from '../world/standings.ts';
import { DAY } from '../world/times.ts';
import { endFriendship, unfollowUser } from './users.ts';

const MOST_IN_BIO = 5000;
/**
 * Least time between two changes of username; `profileForm` reports what is left of it and
 * `saveProfile` enforces it.
 */
const RENAMING_PAUSE = 7 * DAY;
/**
 * One error object serves both name checks. The answer to a taken name is the 404 status, not a
 * normal reply with `success: false`.
 */
const nameTaken = new SiteError(404, { success: false });

/**
 * Wrapped in an object so that handlers can spread it into their answers, which gives the app the
 * fresh state after a change.
 */
const ownUser = ({ world, me }: ApiCall) => ({ user: ownUserJson(world, me) });

/**
 * Everything the profile screen needs to draw itself. Someone who renamed themselves two days ago
 * gets five days as `usernameTimeLeft`, and after the seventh day it stays at 0. Pronoun ids are
 * the position in `pronouns` plus one, which `wearPronouns` undoes, so reordering that list
 * changes what an id means.
 */
function profileForm(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const frames = [...world.avatarFrames.keys()].filter((id) =>
    world.owns(me.id, 'Avatar_Frame', id),
  );
  return {
    ...ownUser(call),
    usernameTimeLeft: Math.max(me.renamed_on + RENAMING_PAUSE - now, 0),
    nameTimeLeft: 0,
    isBioLocked: me.is_bio_locked,
    bioLengthLimit: MOST_IN_BIO,
    contentCapabilities: [
      'text-bold',
      'text-italics',
      'text-link',
      'list',
      'tag',
      'mention',
      'emoji',
    ],
    dogtags: pronouns.map((text, i) => ({ id: i + 1, type: 'pronoun', text })),
    userAvatarFrames: frames.map((id) => ownedJson(world, me.id, 'Avatar_Frame', id)),
  };
}

const themeKeys = ['highlight', 'backlight', 'notice'] as const;

/**
 * Builds a theme from what the app sent, or null to remove it. Preset ids start at 1, so id 1
 * reads `themes[0]`, and a missing or unknown id means no preset. A custom `{ highlight: '00aaff',
 * notice: 'red' }` takes the highlight but keeps the default notice, since only six hex digits
 * count as a color. An existing theme keeps its id; the `id` argument is used only for a first
 * one.
 */
export function readTheme(value: unknown, before: Theme | null, id: number): Theme | null {
  if (!value || typeof value !== 'object') return null;
  const { theme_preset_id, custom, tint, ...colours } = value as JsonMap;
  const preset = themes[Number(theme_preset_id) - 1];
  // An empty object is how a theme gets cleared, so it must not fall through to the default
  // colors.
  if (Object.keys(value).length === 0) return null;
  const isColour = (text: unknown): text is string => /^[0-9a-f]{6}$/i.test(String(text ?? ''));
  const theme: Theme = {
    id: before?.id ?? id,
    theme_preset_id: preset ? Number(theme_preset_id) : null,
    highlight: 'ccff00',
    backlight: '2f7f6f',
    notice: 'ff3fac',
    tint: isColour(tint) ? tint : null,
    custom: isColour(custom) ? custom : null,
  };
  for (const key of themeKeys) {
    // A preset's own color wins over one sent along with it.
    const colour = preset?.[key] ?? colours[key];
    if (isColour(colour)) theme[key] = colour;
  }
  // With a preset the tint comes from there as well, even when it has none, so a tint sent in the
  // same body is dropped.
  if (preset) theme.tint = preset.tint ?? null;
  return theme;
}

/**
 * The settings that `saveProfile` copies from the body; any other key has to be handled by name
 * there or it is ignored.
 */
const accountSettings = [
  'shouts_enabled',
  'friend_requests_enabled',
  'liked_posts_enabled',
  'mentions_setting',
];

/**
 * Members don't collide with themselves, so their own current name counts as free.
 */
function isTaken({ world, me }: ApiCall, username: string): boolean {
  const other = findUserByName(world, username);
  return other !== undefined && other !== me;
}

/** Each settings screen sends only its own fields. */
function saveProfile(call: ApiCall): JsonMap {
  const { world, me, body } = call;
  // Undefined means the field wasn't sent, while an empty string means it was emptied; the steps
  // below depend on that difference. Spaces are trimmed before the text is cut to length.
  const text = (key: string, most: number) => {
    return typeof body[key] === 'string' ? String(body[key]).trim().slice(0, most) : undefined;
  };
  const username = text('username', 30);
  // A form that sends the old username back skips the checks and doesn't restart the renaming
  // pause. All three refusals come before the first change.
  if (username !== undefined && username !== me.username) {
    if (!/^[\w-]{3,30}$/.test(username)) return { success: false, errors: { username: true } };
    if (isTaken(call, username)) return { success: false, errors: { username: true } };
    if (me.renamed_on + RENAMING_PAUSE > call.now) return { success: false };
    me.username = username;
    me.renamed_on = call.now;
  }
  // Merely sending the bio field is refused when it is locked, so the other fields further down
  // aren't saved either.
  if ('bio_content' in body && me.is_bio_locked) {
    return { success: false, errors: { 'bio-locked': true } };
  }
  const name = text('name', 100);
  if (name !== undefined) {
    me.name = name;
    // An emptied name falls back to the username, so there is still something to show.
    me.display_name = name || me.username;
  }
  // An empty string clears the site; only a field that wasn't sent keeps the old one.
  me.web_site = text('web_site', 200) ?? me.web_site;
  if ('bio_content' in body) me.bio = readDocument(body.bio_content);
  if ('theme' in body) me.theme = readTheme(body.theme, me.theme, world.newId());
  if ('avatar_frame' in body) {
    // 0, null or anything that isn't a number takes the frame off. Other ids must belong to the
    // member.
    const frame = Number(body.avatar_frame);
    if (frame && !world.owns(me.id, 'Avatar_Frame', frame)) return { success: false };
    me.avatar_frame_id = frame || null;
  }
  if (Array.isArray(body.pronoun_dogtags)) wearPronouns(me, body.pronoun_dogtags);
  for (const key of accountSettings) if (key in body) me.settings[key] = body[key];
  return { success: true, ...ownUser(call) };
}

/**
 * Replaces the pronouns among the dogtags and keeps the other tags behind them. An id outside the
 * list adds nothing, and an empty list takes all pronouns off.
 */
function wearPronouns(user: User, ids: unknown[]) {
  const others = user.dogtags.filter((text) => !pronouns.includes(text));
  user.dogtags = [...ids.flatMap((id) => pronouns[Number(id) - 1] ?? []), ...others];
}

/** The last one is newer than the app. */
const pushKeys = [
  ...['private_messages', 'follows', 'mentions', 'comments', 'likes', 'friend_requests'],
  ...['invites', 'followed', 'recommendations', 'sales', 'quests', 'custom_links', 'moderation'],
  ...['stickers', 'post_updated', 'user_unlocks', 'other', 'game_jams'],
];

function blocks(call: ApiCall): JsonMap {
  const { world, me, query } = call;
  // Pages go by time: `from` is a `blocked_on`, and only earlier blocks follow. Without it the
  // limit is infinite, which gives the first page. The rows aren't sorted here, so paging depends
  // on the order in which `targetsOf` returns them.
  const before = Number(query.get('from')) || Number.POSITIVE_INFINITY;
  const rows = world.userBlocks.targetsOf(me.id).flatMap((id) => {
    const user = world.users.get(id);
    const blocked_on = world.userBlocks.get(me.id, id) ?? 0;
    return user ? { id, blocked_on, user: userJson(world, user, me), resource: 'User' } : [];
  });
  const page = rows.filter(({ blocked_on }) => blocked_on < before).slice(0, 20);
  return { blocks: page, total: rows.length };
}

/**
 * Blocking also cuts the existing ties: follows in both directions, the friendship and, if asked
 * for, the comments. The name may start with an @, and blocking yourself is refused like an
 * unknown name.
 */
function block(call: ApiCall): JsonMap {
  const { world, me, now, body } = call;
  const user = findUserByName(world, call.text('username').replace(/^@/, ''));
  if (!user || user === me) return { success: false, errors: { username: true } };
  world.userBlocks.add(me.id, user.id, now);
  unfollowUser(world, me, user);
  unfollowUser(world, user, me);
  const friendship = world.findFriendship(me.id, user.id);
  if (friendship) endFriendship(call, friendship);
  if (body.remove_comments === true) removeComments(call, user);
  const row = { id: user.id, blocked_on: now, resource: 'User', resource_id: me.id };
  return { success: true, block: { ...row, user: userJson(world, user, me) } };
}

function removeComments({ world, me }: ApiCall, user: User) {
  // Loops over a copy because comments are removed on the way. Only those on things that belong to
  // the blocker go; the same person's comments elsewhere stay.
  for (const comment of [...world.comments.values()]) {
    const isMine = world.ownerOf(comment.resource, comment.resource_id) === me;
    if (comment.user_id === user.id && isMine) world.removeComment(comment);
  }
}

const emailKeys = ['notify_qv_news', 'notify_qv_recommendations'];

export const accountRoutes: Routes = {
  '/mobile/feature': (call) => askedFields(call, { app_gifting: () => true }),
  'GET /web/dash/shell': ({ world, user }) => {
    // This route reads `user`, which may be absent, and then answers with an empty list.
    const ids = user ? world.memberships.targetsOf(user.id) : [];
    const communities = ids.flatMap((id) => world.communities.get(id) ?? []);
    return { communities: communities.map((row) => communityJson(world, row, user)) };
  },
  '/mobile/me': (call) => {
    const { world, me } = call;
    const standing = standingOf(world, me.id);
    return askedFields(call, {
      coinBalance: () => standing.coinBalance,
      buxBalance: () => standing.buxBalance,
      creatorExperience: () => (me.is_creator ? creatorExperience(me) : null),
    });
  },
  'GET /web/dash/profile/save': profileForm,
  'POST /web/dash/profile/save': saveProfile,
  'POST /web/dash/profile/check-field-availability/username': (call) => {
    if (isTaken(call, call.text('value'))) throw nameTaken;
    return { success: true };
  },
  'POST /web/dash/profile/check-field-availability/name': (call) => {
    // Display names are compared without regard to case, and the member's own is left out.
    const wanted = call.text('value').toLowerCase();
    const others = [...call.world.users.values()].filter((user) => user !== call.me);
    if (others.some(({ name }) => name.toLowerCase() === wanted)) throw nameTaken;
    return { success: true };
  },
  'GET /web/theme-presets': () => ({
    presets: themes.map((theme, i) => {
      // Names pair with the themes by position, so a theme added to the cast needs a name at the
      // same place. The id is the one `readTheme` counts back from.
      const names = ['Quorvel', 'Marmalade', 'Deep End', 'Bubblegum', 'Mossy', 'Moth Hour'];
      return { id: i + 1, name: names[i], ...theme, tint: theme.tint ?? '' };
    }),
  }),
  'GET /web/dash/account/has-password': (call) => ({
    hasPassword: call.world.passwords.has(call.me.id),
  }),
  'POST /web/dash/account/set-password': (call) => {
    const { world, me } = call;
    const old = world.passwords.get(me.id);
    // Members who have no password yet, such as those from a linked sign-in, can set their first
    // one without an old one.
    if (old !== undefined && old !== call.text('old_password')) {
      return { success: false, errors: { old_password: true } };
    }
    if (call.text('password').length < 4) return { success: false, errors: { password: true } };
    world.passwords.set(me.id, call.text('password'));
    return { success: true };
  },
  'GET /web/dash/email-preferences': ownUser,
  'POST /web/dash/email-preferences/save': (call) => {
    for (const key of emailKeys) if (key in call.body) call.me.settings[key] = call.body[key];
    return { success: true, ...ownUser(call) };
  },
  'POST /web/dash/email-preferences/toggle-emails': (call) => {
    call.me.settings.newsletter = call.body.state === true;
    return { success: true, ...ownUser(call) };
  },
  'POST /web/dash/email-preferences/check-field-availability/email_address': () => ({
    success: true,
  }),
  'GET /web/dash/push_settings/fetch': ({ me }) => ({
    allSettings: pushKeys,
    settings: {
      id: me.id,
      ...Object.fromEntries(pushKeys.map((key) => [key, me.settings[`push ${key}`] ?? true])),
    },
  }),
  'POST /web/dash/push_settings/save': ({ me, body }) => {
    // The app sends `setting_likes`, which is stored as `push likes`. Values that aren't booleans
    // are skipped, and a key that was never stored is reported as true.
    for (const key of pushKeys) {
      const value = body[`setting_${key}`];
      if (typeof value === 'boolean') me.settings[`push ${key}`] = value;
    }
    return { success: true };
  },
  'POST /web/dash/devices/set-token': () => ({ success: true }),
  'GET /web/dash/blocks': blocks,
  'GET /web/dash/blocks/more': blocks,
  'POST /web/dash/blocks/add': block,
  'POST /web/dash/blocks/remove/:id': (call) => {
    call.world.userBlocks.remove(call.me.id, call.id());
    return { success: true };
  },
  'GET /web/dash/purge-requests': ({ me }) => ({ request: me.settings.purge ?? null }),
  'POST /web/dash/purge-requests/new-request': ({ me, now, world }) => {
    // A second request keeps the first one's id and time.
    me.settings.purge ??= { id: world.newId(), added_on: now };
    return { success: true, request: me.settings.purge };
  },
  'POST /web/dash/timeout/clear-resource': ({ me }) => {
    // Blanks only the quoted content; the timeout itself remains.
    if (me.timeout) me.timeout.resource_content = '';
    return { success: true, timeout: me.timeout };
  },
  'GET /web/report': () => ({ maxLengthDescription: 1000, maxLengthSource: 200 }),
  'POST /web/report/submit': (call) => {
    if (!call.text('reason')) return { success: false, errors: { description: true } };
    return { success: true };
  },
  'POST /web/report/feedback/submit/1': () => ({ success: true }),
};

const LEVEL = 650;

/**
 * 650 points fill a level, and counting starts at level 4 with 2100 already earned. With 1500
 * points that gives level 6, 200 of 650 towards the next, and 3600 in total. Being a constant
 * below the routes, it can be used there only because they call it after the module has loaded.
 */
const creatorExperience = ({ id, creator_experience: points }: User): JsonMap => ({
  id,
  current_level: 4 + Math.floor(points / LEVEL),
  current_level_xp: points % LEVEL,
  current_level_xp_required: LEVEL,
  total_xp_earned: 2100 + points,
  ability_on_level_up: 'charge-reward-pack',
  ability_on_level_up_display: 'Your own charge reward pack',
  is_max_level: false,
});
