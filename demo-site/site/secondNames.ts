/*
 * Rewrites an outgoing value so that keys, and a few values, appear in their second form. The walk
 * works from the inside out: each held value is rebuilt first, then the rules run in list order
 * over a fresh copy of the map around it. A rule finds its target by the keys or values in the
 * map, or by the key it stands under, and leaves other maps alone.
 */
import type { JsonMap } from './requests.ts';

function rename(map: JsonMap, from: string, to: string) {
  // Without this check a missing key would still create `to`, holding undefined.
  if (!(from in map)) return;
  map[to] = map[from];
  delete map[from];
}

/** Each changes a map that is about to go out. `under` is the key that it, or its list, stands under. */
const rules: ((map: JsonMap, under: string) => void)[] = [
  function ageRating(map) {
    const parts = Object.keys(map).filter((key) => key.startsWith('velna_'));
    for (const key of parts) rename(map, key, key.replace('velna', 'dadir'));
  },
  function ownedStickers(map, under) {
    if (under !== 'stickerCounts') return;
    // The id picks its own new name: sticker 7 is odd and gets `stickerId`, sticker 12 is even and
    // gets `id`.
    rename(map, 'sticker_id', Number(map.sticker_id) % 2 ? 'stickerId' : 'id');
    rename(map, 'img_url', 'img');
    rename(map, 'count', 'num');
    rename(map, 'charged_count', 'cnum');
  },
  function questRewards(map, under) {
    if (under !== 'rewards') return;
    // Decided once before the loop, because the first pass already renames the key that this test
    // looks for.
    const isReceived = 'fallback_name' in map;
    for (const name of ['name', 'amount', 'media']) {
      if (isReceived) rename(map, `fallback_${name}`, name);
      else rename(map, name, `fallback_${name}`);
    }
  },
  function dailyQuest(map) {
    if (map.repeat_type === 'daily' && map.series === 'daily') map.repeat_type = '';
  },
  function wallet(map) {
    const codes: JsonMap = { coins: '$COIN', veskbux: '$BUX' };
    if ('available_balance' in map) map.identifier = codes[String(map.identifier)];
  },
  function seenQuest(map) {
    if (!('clientId' in map && 'questId' in map)) return;
    map.data = { questId: map.questId };
    delete map.questId;
  },
  (map) => rename(map, 'permission_posting', 'permissionPosting'),
  function preparation(map) {
    // A progress of 45 goes out as 0.45.
    if (map.status === 'progress') map.progress = Number(map.progress) / 100;
  },
  function dislike(map) {
    if ('comment_id' in map && map.vote === 0) map.vote = -1;
  },
  function playlist(map) {
    if (map.type === 'video-manifest') map.filename = 'playlist';
  },
  function gameVideo(map) {
    if (map.media_type === 'video') map.url = `https://www.youtube.com/watch?v=${map.url}`;
  },
  function themePreset(map, under) {
    if (under !== 'presets') return;
    const { id, name, ...theme } = map;
    // What isn't `id` or `name` moves down into `theme`, so it has to go from the top level.
    for (const key of Object.keys(theme)) delete map[key];
    map.theme = theme;
  },
  function trophyGame(map, under) {
    if (under === 'trophyGames') rename(map, 'trophyCount', 'count');
  },
  function gift(map) {
    if ('can_accept' in map) map.message = { text: 'For you' };
  },
];

/**
 * Gives every key that the site may call in two ways its other name. An app that only learned its
 * names from this site would not know them.
 */
export function inSecondNames(value: unknown, under = ''): unknown {
  // Entries inherit the key of their list, so a rule for `rewards` sees each reward in it.
  if (Array.isArray(value)) return value.map((entry) => inSecondNames(entry, under));
  if (typeof value !== 'object' || value === null) return value;
  const map = Object.fromEntries(
    Object.entries(value).map(([key, held]) => [key, inSecondNames(held, key)]),
  );
  for (const rule of rules) rule(map, under);
  return map;
}
