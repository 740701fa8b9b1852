import type { JsonMap } from '../site/requests.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { drawnPicture, drawnUrl, pictureJson } from './pictures.ts';
import { type OwnedPack, type StickerPack, stickerPackJson } from './stickers.ts';
import { DAY, SECOND } from './times.ts';

export type ProductType = 'Avatar_Frame' | 'Background' | 'Sticker_Pack';

export interface Sale {
  id: number;
  product_type: ProductType;
  product_id: number;
  prices: Record<string, number>;
  ends_on: number | null;
  /** The user whose shop it is in; null for the site's own. */
  owner_id: number | null;
}

export interface ShopSection {
  id: number;
  title: string;
  description: string;
  sale_ids: number[];
  owner_id: number | null;
}

export interface Gift {
  id: number;
  from_user_id: number;
  to_user_id: number;
  product_type: ProductType;
  product_id: number;
  added_on: number;
}

const frames: [picture: string, name: string, rarity: number, description: string][] = [
  ['mushroom-wreath', 'Mushroom Wreath', 1, 'Grown, not bought. Well. Bought.'],
  ['golden-hour', 'Golden Hour', 2, 'You look great in this light.'],
  ['haunted', 'Slightly Haunted', 2, 'They’re friendly. Mostly.'],
  ['hot-streak', 'Hot Streak', 3, 'For people who are on fire, in the good way.'],
  ['bee-line', 'Bee Line', 1, 'They follow you around.'],
];

const backgrounds: [picture: string, name: string, rarity: number][] = [
  ['controllers', 'Plug & Play', 0],
  ['mushrooms', 'Forest Floor', 1],
  ['hauntings', 'Night Shift', 2],
  ['coffee', 'Coffee Break', 0],
  ['treasure', 'Dragon’s Carpet', 3],
  ['pond', 'Pond Weather', 1],
];

export function addProducts(world: World, now: number) {
  frames.forEach(([picture, name, rarity, description], index) => {
    const id = 801 + index;
    const image_url = drawnUrl(`frames/${picture}`, 320);
    world.avatarFrames.set(id, { id, image_url, name, rarity, description, scale: 1.25 });
  });
  backgrounds.forEach(([picture, name, rarity], index) => {
    const id = 821 + index;
    const media_item = pictureJson(drawnPicture(`backgrounds/${picture}`, 'background', now, id));
    world.backgrounds.set(id, { id, scaling: 'tile', scale: 2, media_item, name, rarity });
  });
}

/** The user who sells things of their own, beside the site. */
const SELLER = 3;

/** The pack that creators give for charged stickers; nobody sells it. */
export const rewardPackOf = (world: World, user?: User): StickerPack | undefined =>
  user?.is_creator ? [...world.stickerPacks.values()].at(-1) : undefined;

export function addShop(world: World, now: number) {
  const sell = (
    product_type: ProductType,
    ids: readonly number[],
    prices: (i: number) => Sale['prices'],
    owner_id: number | null = null,
  ) =>
    ids.map((product_id, i) => {
      const id = 900 + world.sales.size + 1;
      const ends_on = i === 0 && owner_id === null ? now + 3 * DAY : null;
      world.sales.set(id, {
        id,
        product_type,
        product_id,
        prices: prices(i),
        ends_on,
        owner_id,
      });
      return id;
    });
  const packs = sell('Sticker_Pack', [...world.stickerPacks.keys()].slice(0, -1), (i) => ({
    $COIN: 60 + i * 20,
    ...(i === 1 && { $BUX: 5 }),
  }));
  const allFrames = [...world.avatarFrames.keys()];
  const allBackgrounds = [...world.backgrounds.keys()];
  const frameSales = sell('Avatar_Frame', allFrames.slice(0, -1), (i) => ({
    $COIN: 400 + i * 150,
    $BUX: 25 + i * 10,
  }));
  const others = sell('Background', allBackgrounds.slice(0, -1), (i) => ({ $COIN: 200 + i * 75 }));
  const own = [
    ...sell('Avatar_Frame', allFrames.slice(-1), () => ({ $COIN: 350 }), SELLER),
    ...sell('Background', allBackgrounds.slice(-1), () => ({ $BUX: 900 }), SELLER),
  ];
  const last = world.sales.get(others.at(-1) ?? 0);
  if (last) last.ends_on = now + 50 * SECOND;
  const sections: [string, string, number[], number?][] = [
    [
      'Fresh this week',
      'Gone when the clock says so.',
      [packs[0], frameSales[0], others[0], last?.id].flatMap((id) => id ?? []),
    ],
    ['Sticker packs', 'Put them on things you love.', packs],
    ['Avatar frames', 'A little something around the edges.', frameSales],
    ['Backgrounds', 'For your posts and your chats.', others],
    ['From the lighthouse', 'Made between two storms.', own, SELLER],
  ];
  sections.forEach(([title, description, sale_ids, owner_id = null], index) => {
    world.shopSections.push({ id: 951 + index, title, description, sale_ids, owner_id });
  });
}

export function productJson(world: World, type: ProductType, id: number): JsonMap | null {
  if (type === 'Avatar_Frame') return world.avatarFrames.get(id) ?? null;
  if (type === 'Background') return world.backgrounds.get(id) ?? null;
  const pack = world.stickerPacks.get(id);
  return pack ? stickerPackJson(pack) : null;
}

export function saleJson(world: World, sale: Sale, viewer?: User): JsonMap {
  const prices = Object.entries(sale.prices);
  return {
    id: sale.id,
    product_type: sale.product_type,
    product: productJson(world, sale.product_type, sale.product_id),
    pricings: prices.map(([currency_identifier, price], i) => {
      return { id: sale.id * 10 + i, currency_identifier, price };
    }),
    starts_on: null,
    ends_on: sale.ends_on,
    is_product_owned:
      viewer !== undefined &&
      sale.product_type !== 'Sticker_Pack' &&
      world.owns(viewer.id, sale.product_type, sale.product_id),
  };
}

export function sectionJson(section: ShopSection, sort: number): JsonMap {
  const { id, title, description, sale_ids } = section;
  return { id, title, description, sort, item_list: { id, sale_ids } };
}

export function giftJson(world: World, gift: Gift, viewer?: User): JsonMap {
  const from = world.users.get(gift.from_user_id);
  const to = world.users.get(gift.to_user_id);
  return {
    id: gift.id,
    from_user: from ? userJson(world, from, viewer) : null,
    to_user: to ? userJson(world, to, viewer) : null,
    product_type: gift.product_type,
    product: productJson(world, gift.product_type, gift.product_id),
    can_accept: gift.to_user_id === viewer?.id && world.gifts.has(gift.id),
    added_on: gift.added_on,
  };
}

export function ownedPackJson(world: World, { pack_id, ...owned }: OwnedPack): JsonMap {
  const pack = world.stickerPacks.get(pack_id);
  const expires_on = pack?.expires_on ?? null;
  return { ...owned, expires_on, sticker_pack: pack ? stickerPackJson(pack) : null };
}

/** A product that somebody owns, as their backpack lists it. */
export function ownedJson(world: World, userId: number, type: ProductType, id: number): JsonMap {
  const user = world.users.get(userId);
  const product = productJson(world, type, id);
  const expires_on = world.loans.get(`${userId}/${type}/${id}`) ?? null;
  const common = { id: userId * 10_000 + id, user_id: userId, expires_on };
  if (type === 'Sticker_Pack') {
    const newest = world.packsOf(userId).findLast(({ pack_id }) => pack_id === id);
    return newest ? ownedPackJson(world, newest) : {};
  }
  if (type === 'Avatar_Frame') {
    return { ...common, avatar_frame: product, is_active: user?.avatar_frame_id === id };
  }
  return product ?? {};
}
