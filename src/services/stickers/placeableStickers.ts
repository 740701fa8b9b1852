import { getPayloadList, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { StickerModel, type User } from '@/models';
import { StickerCountModel } from '@/models/stickerCount';

/** A sticker as the user has it; without a count they have used it, but own none any more. */
export interface StickerWithCount {
  readonly sticker: Ref<StickerModel>;
  readonly count: number | null;
}

/** The user's stickers as they are shown: by the event or the creator that they come from. */
export interface PlaceableStickerLists {
  readonly eventStickers: readonly StickerWithCount[];
  readonly creatorStickers: readonly CreatorStickers[];
  readonly generalStickers: readonly StickerWithCount[];
}

interface CreatorStickers {
  readonly creator: Ref<User>;
  readonly stickers: readonly StickerWithCount[];
}

export type StickerSort = 'rarity' | 'mastery';

export const noStickers: PlaceableStickerLists = {
  eventStickers: [],
  creatorStickers: [],
  generalStickers: [],
};

export const allStickers = (lists: PlaceableStickerLists): StickerWithCount[] => [
  ...lists.eventStickers,
  ...lists.creatorStickers.flatMap(({ stickers }) => stickers),
  ...lists.generalStickers,
];

/** The stickers that can be placed: those of which the user has at least one. */
export const ownedEntries = (lists: PlaceableStickerLists): StickerWithCount[] =>
  allStickers(lists).filter(({ count }) => count !== null && count > 0);

/** Reads how many the user has of each sticker, and those that they have only used. */
export function readStickers(
  counts: unknown,
  stickers: unknown,
  onlyUsed?: unknown,
): StickerWithCount[] {
  const known = new Map(
    StickerModel.registerList(getPayloadList(stickers, payloadTypes.map))
      .peek()
      .map((sticker) => [sticker.peek().id, sticker]),
  );
  const owned = StickerCountModel.listFromJson(getPayloadList(counts)).flatMap((entry) => {
    const { stickerId, count } = entry.peek();
    const sticker = known.get(stickerId);
    return sticker ? [{ sticker, count }] : [];
  });
  const used = StickerModel.registerList(getPayloadList(onlyUsed, payloadTypes.map)).peek();
  return [...owned, ...used.map((sticker) => ({ sticker, count: null }))];
}

/** Keeps those that the user had before, and has no more. */
export function withUsedUp(
  owned: readonly StickerWithCount[],
  before: readonly StickerWithCount[],
): StickerWithCount[] {
  const isOwned = new Set(owned.map(({ sticker }) => sticker));
  const others = before.filter(({ sticker }) => !isOwned.has(sticker));
  return [...owned, ...others.map(({ sticker }) => ({ sticker, count: null }))];
}

export function buildPlaceableLists(
  stickers: readonly StickerWithCount[],
  sort: StickerSort = 'rarity',
): PlaceableStickerLists {
  const eventStickers: StickerWithCount[] = [];
  const generalStickers: StickerWithCount[] = [];
  const creators = new Map<Ref<User>, StickerWithCount[]>();
  for (const entry of [...stickers].sort(orders[sort])) {
    const { ownerUser, isEvent } = entry.sticker.peek();
    const owner = ownerUser.peek() ? (ownerUser as Ref<User>) : null;
    if (owner?.peek().isCreator) {
      const theirs = creators.get(owner) ?? [];
      creators.set(owner, theirs);
      theirs.push(entry);
    } else (isEvent ? eventStickers : generalStickers).push(entry);
  }
  // Creators are sorted by id. In the order of their first stickers they would change places with
  // each sort.
  const byName = [...creators].sort(([a], [b]) => a.peek().id - b.peek().id);
  const creatorStickers = byName.map(([creator, stickers]) => ({ creator, stickers }));
  return { eventStickers, creatorStickers, generalStickers };
}

/** Counts one more of each; a sticker stands in the list as often as it was won. */
export function addOpenedStickers(
  held: readonly StickerWithCount[],
  won: readonly Ref<StickerModel>[],
): StickerWithCount[] {
  const counts = new Map(held.map(({ sticker, count }) => [sticker, count]));
  for (const sticker of won) counts.set(sticker, (counts.get(sticker) ?? 0) + 1);
  return [...counts].map(([sticker, count]) => ({ sticker, count }));
}

/** The stickers that there are more of than before, one entry for each. */
export function stickersWon(
  before: readonly StickerWithCount[],
  after: readonly StickerWithCount[],
): Ref<StickerModel>[] {
  const counts = new Map(before.map(({ sticker, count }) => [sticker.peek().id, count ?? 0]));
  return after.flatMap(({ sticker, count }) => {
    const more = (count ?? 0) - (counts.get(sticker.peek().id) ?? 0);
    return Array.from({ length: Math.max(more, 0) }, () => sticker);
  });
}

type Order = (a: StickerWithCount, b: StickerWithCount) => number;

const isOwned = ({ count }: StickerWithCount) => (count ?? 0) > 0;
const rarityOf = ({ sticker }: StickerWithCount) => sticker.peek().rarity;
/** Stickers that can't be mastered come after those that nobody has begun to master. */
const masteryOf = ({ sticker }: StickerWithCount) => sticker.peek().mastery ?? -1;

const orders: Record<StickerSort, Order> = {
  rarity: (a, b) =>
    Number(isOwned(b)) - Number(isOwned(a)) ||
    (isOwned(a) ? rarityOf(b) - rarityOf(a) : masteryOf(b) - masteryOf(a)),
  mastery: (a, b) =>
    masteryOf(b) - masteryOf(a) || (masteryOf(a) < 0 ? rarityOf(b) - rarityOf(a) : 0),
};
