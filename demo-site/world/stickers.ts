/*
 * Fills the world with stickers, emojis and sticker packs, turns them into JSON, and counts the
 * stickers that lie on pictures and polls. The counts live in world.partStickers under keys of
 * resource and id, and they are changed in place. addStickers has to run before addFavourite,
 * which takes its stickers from the world and also needs users and posts there.
 */
import type { JsonMap } from '../site/requests.ts';
import { Dice } from './dice.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { drawnPicture, drawnUrl, type Picture, pictureJson } from './pictures.ts';
import { DAY } from './times.ts';

export interface Sticker {
  id: number;
  name: string;
  figure: string;
  /** 0 common, 1 uncommon, 2 rare, 3 epic */
  rarity: number;
  artist_id: number;
  is_event: boolean;
  /** The creator whose sticker it is. */
  owner_id: number | null;
}

export interface StickerPack {
  id: number;
  name: string;
  media: Picture;
  sticker_ids: number[];
  cost_coins: number;
  /** How many stickers come out of it. */
  payout: number;
  /** Until when it has to be opened. */
  expires_on: number | null;
}

/** A pack that somebody has, and hasn't opened yet. */
export interface OwnedPack {
  id: number;
  user_id: number;
  pack_id: number;
  added_on: number;
}

export interface Emoji {
  id: number;
  img_url: string;
  short_name: string;
  prefix: string;
}

/** How often each sticker lies on something: placed in all, and how many of them charged. */
export type StickerCounts = Map<number, { count: number; charged: number }>;

/**
 * Ids come from the position in this list, 601 for the first sticker and 624 for the last, and 701
 * to 724 for the emojis. Add new rows at the end, or the ids of later rows shift; more than fifty
 * rows would run into the pack ids at 651.
 */
const stickers: [figure: string, name: string, rarity: number][] = [
  ['slime', 'Sunny Slime', 0],
  ['ghost', 'Shy Ghost', 0],
  ['mushroom', 'Cap of Good Mood', 0],
  ['cat', 'Sir Biscuit', 1],
  ['frog', 'Frog (Approved)', 0],
  ['robot', 'Beep', 1],
  ['skull', 'Grim but Polite', 2],
  ['heart', 'Extra Life', 0],
  ['star', 'Gold Star', 0],
  ['crown', 'You Win', 3],
  ['potion', 'Mystery Juice', 1],
  ['cartridge', 'Blow Here', 2],
  ['chest', 'Probably a Mimic', 1],
  ['bee', 'Bug Report', 0],
  ['hero', 'Level One Hero', 2],
  ['moon', 'Up Too Late', 1],
  ['sword', 'Pointy End', 0],
  ['fish', 'Kevin', 3],
  ['snail', 'Any% Snail', 1],
  ['coffee', 'Crunch Fuel', 0],
  ['flame', 'Hot Take', 0],
  ['bomb', 'Ship It', 2],
  ['key', 'Sorry, Wrong Door', 0],
  ['pad', 'Player Two', 1],
];

const eventFigures = ['moon', 'flame', 'skull'];
/**
 * The keys are user ids. They become owner_id, and figures that aren't listed here get null.
 */
const figuresOfCreators: Record<number, string[]> = {
  4: ['fish', 'snail', 'pad'],
  6: ['hero', 'coffee'],
};

const packs: [picture: string, name: string, figures: string[], coins: number][] = [
  ['pond-life', 'Pond Life', ['frog', 'fish', 'snail', 'bee', 'slime'], 60],
  ['things-that-haunt', 'Things That Haunt', ['ghost', 'skull', 'moon', 'flame', 'bomb'], 80],
  ['pantry', 'The Pantry', ['coffee', 'potion', 'mushroom', 'heart', 'cat'], 60],
  ['hero-stuff', 'Hero Stuff', ['sword', 'hero', 'crown', 'chest', 'key', 'star'], 120],
];

/**
 * Stickers go in before packs, because a pack finds its sticker ids by looking up figures in
 * world.stickers.
 */
export function addStickers(world: World, now: number) {
  const dice = new Dice('stickers');
  stickers.forEach(([figure, name, rarity], index) => {
    const artist_id = dice.pick([5, 10, 13, 21]);
    // Object.entries hands the user id back as a string, hence the Number below.
    const owner = Object.entries(figuresOfCreators).find(([, own]) => own.includes(figure));
    const from = {
      artist_id,
      is_event: eventFigures.includes(figure),
      owner_id: owner ? Number(owner[0]) : null,
    };
    world.stickers.set(601 + index, { id: 601 + index, name, figure, rarity, ...from });
    world.emojis.set(701 + index, {
      id: 701 + index,
      img_url: drawnUrl(`emojis/${figure}`, 64),
      short_name: figure,
      prefix: 'qv',
    });
  });
  packs.forEach(([picture, name, figures, cost_coins], index) => {
    const id = 651 + index;
    const media = drawnPicture(`packs/${picture}`, 'sticker-pack', now - 90 * DAY, id);
    // The ids follow the order of world.stickers, not that of the pack's list: Pond Life gets 601,
    // 605, 614, 618 and 619. A figure that no sticker has is left out silently.
    const sticker_ids = [...world.stickers.values()]
      .filter(({ figure }) => figures.includes(figure))
      .map((sticker) => sticker.id);
    world.stickerPacks.set(id, {
      id,
      name,
      media,
      sticker_ids,
      cost_coins,
      payout: picture === 'hero-stuff' ? 8 : 3,
      expires_on: picture === 'things-that-haunt' ? now + 2 * DAY : null,
    });
  });
}

/**
 * Mastery is a percentage in which fifty placements are full: 20 placed give 40, and 55 are capped
 * at 100. Without a viewer it is null.
 */
export function stickerJson(world: World, sticker: Sticker, viewer?: User): JsonMap {
  const artist = world.users.get(sticker.artist_id);
  const owner = world.users.get(sticker.owner_id ?? 0);
  return {
    id: sticker.id,
    rarity: sticker.rarity,
    img_url: drawnUrl(`stickers/${sticker.figure}`, 200),
    is_event: sticker.is_event,
    is_secret: false,
    name: sticker.name,
    artist: artist ? userJson(world, artist, viewer) : null,
    owner_user: owner ? userJson(world, owner, viewer) : null,
    mastery: viewer ? Math.min(100, (world.placedCount(viewer.id, sticker.id) * 100) / 50) : null,
  };
}

export function stickerPackJson(pack: StickerPack): JsonMap {
  return {
    id: pack.id,
    name: pack.name,
    payout_sticker_num: pack.payout,
    cost_coins: pack.cost_coins,
    starts_on: null,
    ends_on: null,
    is_active: true,
    media_item: pictureJson(pack.media),
  };
}

/** A picture that many people love: forty stickers lie on it, twelve of them charged. */
export function addFavourite(world: World) {
  // Takes the first active post by a creator with exactly one picture and no video. If there is
  // none, nothing is added.
  const loved = [...world.posts.values()].find(
    ({ media, videos, status, user_id }) =>
      status === 'active' &&
      media.length === 1 &&
      videos.length === 0 &&
      world.users.get(user_id)?.is_creator,
  );
  const [picture] = loved?.media ?? [];
  if (!loved || !picture) return;
  const counts: StickerCounts = new Map();
  // Five on each of eight stickers make forty. Of the ids 601 to 608, four are odd with two
  // charged and four are even with one, which makes the twelve.
  for (const id of [...world.stickers.keys()].slice(0, 8)) {
    counts.set(id, { count: 5, charged: id % 2 ? 2 : 1 });
  }
  world.partStickers.set(`MediaItem/${picture.id}`, counts);
}

/** What lies on a picture or a poll of a post. */
export function stickersOnPart(world: World, resource: string, id: number): StickerCounts {
  const key = `${resource}/${id}`;
  const counts = world.partStickers.get(key) ?? new Map();
  // A new map has to be stored, or what addToCounts later adds to it would be lost. So merely
  // asking for a part leaves an empty entry behind.
  world.partStickers.set(key, counts);
  return counts;
}

/**
 * Changes the given map in place. A charged sticker counts in both numbers: 5 placed and 2 charged
 * become 6 and 3.
 */
export function addToCounts(counts: StickerCounts, stickerId: number, charged = false) {
  const entry = counts.get(stickerId) ?? { count: 0, charged: 0 };
  entry.count += 1;
  if (charged) entry.charged += 1;
  counts.set(stickerId, entry);
}

export function stickerCountsText(world: World, counts: StickerCounts = new Map()): string {
  // Nothing placed gives an empty string, not "{}".
  if (counts.size === 0) return '';
  const entries = [...counts].flatMap(([id, { count, charged }]) => {
    const sticker = world.stickers.get(id);
    // Counts of a sticker that the world doesn't know are dropped; if that leaves none, the result
    // is "{}".
    if (!sticker) return [];
    const img = drawnUrl(`stickers/${sticker.figure}`, 200);
    return [[id, { img, num: count, cnum: charged }]];
  });
  return JSON.stringify(Object.fromEntries(entries));
}
