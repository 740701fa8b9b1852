/*
 * Serves the small pieces of content that editors and pickers ask for: GIF search and favourites,
 * emoji, mention suggestions, hydrated content, time zones and a picture for the login page. The
 * GIF catalogue is built once, when the module loads, and is the same for everybody; favourites
 * and recent emoji are kept per user in `call.world` and joined in when an answer is made.
 */
import { type ApiCall, RawAnswer, SiteError } from '../site/call.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { customButtons } from '../world/customButtons.ts';
import { emojiGroupJson } from '../world/emojis.ts';
import { userJson } from '../world/people.ts';
import { drawnUrl } from '../world/pictures.ts';
import { loopTexts } from '../world/postTexts.ts';

/**
 * `words` is the text that searches match against; `name` leads to the media files.
 */
interface Loop {
  id: number;
  name: string;
  words: string;
}

const moods: Record<string, string> = {
  'happy-slime': 'happy yay celebrate',
  'cat-hop': 'cat happy hop',
  'ghost-party': 'party dance celebrate',
  'frog-yes': 'frog yes nod',
  'coffee-please': 'coffee tired morning',
  'robot-dance': 'robot dance party',
  'tiny-flame': 'fire hot',
  buzz: 'bee busy work',
};

const FOUND_EACH = 40;
const PAGE_SIZE = 24;

/** The provider has endless GIFs: here each drawing is found many times, under ids of its own. */
const loops: Loop[] = Array.from({ length: FOUND_EACH }).flatMap((_, round) =>
  Object.keys(loopTexts).map((name, i, { length }) => {
    // The moods are keyed without the `loops/` prefix. A drawing that has none listed can still be
    // found by its own short name.
    const short = name.replace('loops/', '');
    // Ids run on from round to round without overlap: with 8 drawings, the third one (`i` 2) in
    // round 1 gets 5001 + 8 + 2 = 5011. Favourites are stored by these ids, so reordering or
    // adding to `loopTexts` would make them point to other drawings.
    return { id: 5001 + round * length + i, name, words: `${short} ${moods[short] ?? ''}` };
  }),
);

/**
 * A visitor who is not logged in has no favourites.
 */
const isFavourite = ({ world, user }: ApiCall, { id }: Loop) =>
  user !== undefined && world.favouriteLoops.has(user.id, id);

function loopJson(call: ApiCall, loop: Loop): JsonMap {
  const { id, name } = loop;
  const file = { url: `/media/${name}.mp4`, tiny: `/media/${name}.mp4` };
  return {
    id: String(id),
    width: 320,
    height: 320,
    preview: drawnUrl(name, 320),
    previewGif: `/media/${name}.gif`,
    url: `/media/${name}.mp4`,
    webm: file,
    mp4: file,
    favorite: isFavourite(call, loop),
  };
}

function searchLoops(call: ApiCall): JsonMap {
  const words = (call.query.get('q') ?? '').toLowerCase().split(/\s+/).filter(Boolean);
  // `favorites` anywhere in the query shows the caller's own and ignores the other words.
  // Otherwise one matching word is enough, and parts of words match too. An empty query finds
  // nothing.
  const found = words.includes('favorites')
    ? loops.filter((loop) => isFavourite(call, loop))
    : loops.filter((loop) => words.some((word) => loop.words.includes(word)));
  // Pages count from zero, and a missing page becomes `Number(null)`, which is 0. Page 2 starts at
  // 48 and ends before 72.
  const start = Number(call.query.get('page')) * PAGE_SIZE;
  return { results: found.slice(start, start + PAGE_SIZE).map((loop) => loopJson(call, loop)) };
}

function favouritePreview(call: ApiCall): string | undefined {
  const found = loops.find((loop) => isFavourite(call, loop));
  return found && `/media/${found.name}.gif`;
}

function emojiPicker(call: ApiCall): JsonMap {
  const { world, me } = call;
  const { emojiGroups } = world;
  // A list of group ids narrows the answer to those groups and leaves out the recent emoji.
  // Without one, all groups are sent along with the recent ones.
  const asked = Array.isArray(call.body.group_ids) ? call.body.group_ids : null;
  const groups = asked ? emojiGroups.filter(({ id }) => asked.includes(id)) : emojiGroups;
  return {
    success: true,
    cursor: '1',
    bustCache: [],
    recentEmojis: asked
      ? undefined
      : world.recentEmojisOf(me.id).flatMap((id) => world.emojis.get(id) ?? []),
    groups: groups.map((group) => emojiGroupJson(group, me, asked !== null)),
  };
}

const zones: [region: string, zones: string[]][] = [
  ['Africa', ['Africa/Cairo', 'Africa/Lagos', 'Africa/Nairobi']],
  [
    'America',
    [
      'America/Bogota',
      'America/Chicago',
      'America/Los_Angeles',
      'America/New_York',
      'America/Sao_Paulo',
    ],
  ],
  ['Asia', ['Asia/Dubai', 'Asia/Kolkata', 'Asia/Shanghai', 'Asia/Singapore', 'Asia/Tokyo']],
  ['Australia', ['Australia/Adelaide', 'Australia/Sydney']],
  [
    'Europe',
    ['Europe/Berlin', 'Europe/Helsinki', 'Europe/Lisbon', 'Europe/London', 'Europe/Warsaw'],
  ],
  ['Pacific', ['Pacific/Auckland', 'Pacific/Honolulu']],
  ['UTC', ['UTC']],
];

/** Seconds east of UTC, as the zone has it at this moment. */
function offsetOf(zone: string, now: number): number {
  // The en-GB format puts the day first, then month and year, and uses a 24-hour clock. The
  // destructuring below depends on exactly this order.
  const format = new Intl.DateTimeFormat('en-GB', {
    timeZone: zone,
    dateStyle: 'short',
    timeStyle: 'medium',
  });
  const [day, month, year, hour, minute, second] = (format.format(now).match(/\d+/g) ?? []).map(
    Number,
  );
  // Reads the zone's wall clock as if it were UTC, so its distance from `now` is the offset.
  // `Date.UTC` counts months from zero, hence the minus one.
  const local = Date.UTC(year ?? 0, (month ?? 1) - 1, day, hour, minute, second);
  // The formatted time has no milliseconds, so the difference falls slightly short; rounding to
  // whole minutes repairs that. For Tokyo at 12:00:00.400 UTC it is 32399.6 seconds, which becomes
  // 540 minutes and so 32400.
  return Math.round((local - now) / 1000 / 60) * 60;
}

export const contentRoutes: Routes = {
  'POST /web/content/hydrate': (call) => {
    const hydrate = call.world.hydrators[call.text('type')];
    if (!hydrate) throw new SiteError(400, { success: false });
    return { data: hydrate(String(call.body.source ?? ''), call.user) };
  },
  'GET /web/content/tenor/categories': (call) => ({
    categories: [
      { searchterm: 'favorites', previewGif: favouritePreview(call) },
      ...['happy', 'party', 'coffee', 'frog', 'robot', 'fire'].map((searchterm) => {
        const loop = loops.find(({ words }) => words.includes(searchterm));
        return { searchterm, previewGif: loop && `/media/${loop.name}.gif` };
      }),
    ],
  }),
  'GET /web/content/tenor/search': searchLoops,
  'POST /web/content/tenor/add-favorite/:id': (call) => {
    call.world.favouriteLoops.add(call.me.id, call.id(), call.now);
    return { success: true };
  },
  'POST /web/content/tenor/remove-favorite/:id': (call) => {
    call.world.favouriteLoops.remove(call.me.id, call.id());
    return { success: true };
  },
  'GET /web/custom-buttons/where-to-go/:id': ({ params, origin }) => {
    // An unknown button falls back to an empty object and so answers with an empty `target_url`
    // instead of an error.
    const { target } = customButtons[params.id ?? ''] ?? {};
    return { target_url: target ? `${origin}${target}` : '' };
  },
  'GET /web/search/mention-suggestions': (call) => {
    const query = (call.query.get('q') ?? '').toLowerCase();
    // The newline between the two names keeps a query from matching across the end of one and the
    // start of the other. An empty query matches everyone, and the first eight are sent.
    const found = [...call.world.users.values()].filter(({ username, display_name }) =>
      `${username}\n${display_name}`.toLowerCase().includes(query),
    );
    return { users: found.slice(0, 8).map((user) => userJson(call.world, user, call.user)) };
  },
  'POST /web/emojis/bootstrap-for-picker-placeholders': emojiPicker,
  'POST /web/emojis/fetch-picker-emojis-in-view': emojiPicker,
  'POST /web/emojis/pick-emoji/:id': (call) => {
    const { world, me } = call;
    // Taking the picked emoji out first moves it to the front without a duplicate: picking 7 from
    // 3, 7, 9 gives 7, 3, 9. The list is cut at fifteen.
    const others = world.recentEmojisOf(me.id).filter((id) => id !== call.id());
    world.recentEmojis.set(me.id, [call.id(), ...others].slice(0, 15));
    return { success: true };
  },
  'GET /web/timezones/get-list': (call) =>
    new RawAnswer(
      zones.flatMap(([r, names]) => names.map((i) => ({ i, r, o: offsetOf(i, call.now) }))),
    ),
  'GET /web/auth/get-customized-page': () => ({
    mediaItem: {
      id: 1,
      type: 'auth',
      img_url: '/media/shots/campfire.webp',
      mediaserver_url: drawnUrl('shots/campfire'),
      width: 900,
      height: 1400,
    },
  }),
};
