import type { JsonMap } from '../site/requests.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { drawnPicture, drawnUrl, pictureJson } from './pictures.ts';
import { stickerPackJson } from './stickers.ts';
import { DAY } from './times.ts';

export type ProductType = 'Avatar_Frame' | 'Background' | 'Sticker_Pack';

export interface Sale {
  id: number;
  product_type: ProductType;
  product_id: number;
  prices: Record<string, number>;
  ends_on: number | null;
}

export interface ShopSection {
  id: number;
  title: string;
  description: string;
  sale_ids: number[];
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

export function addShop(world: World, now: number) {
  const sell = (type: ProductType, ids: Iterable<number>, prices: (i: number) => Sale['prices']) =>
    [...ids].map((product_id, i) => {
      const id = 900 + world.sales.size + 1;
      const ends_on = i === 0 ? now + 3 * DAY : null;
      world.sales.set(id, { id, product_type: type, product_id, prices: prices(i), ends_on });
      return id;
    });
  const packs = sell('Sticker_Pack', world.stickerPacks.keys(), (i) => ({ $COIN: 60 + i * 20 }));
  const frameSales = sell('Avatar_Frame', world.avatarFrames.keys(), (i) => ({
    $COIN: 400 + i * 150,
    $BUX: 25 + i * 10,
  }));
  const others = sell('Background', world.backgrounds.keys(), (i) => ({ $COIN: 200 + i * 75 }));
  const sections: [string, string, number[]][] = [
    [
      'Fresh this week',
      'Gone when the clock says so.',
      [packs[0], frameSales[0], others[0]].flatMap((id) => id ?? []),
    ],
    ['Sticker packs', 'Put them on things you love.', packs],
    ['Avatar frames', 'A little something around the edges.', frameSales],
    ['Backgrounds', 'For your posts and your chats.', others],
  ];
  sections.forEach(([title, description, sale_ids], index) => {
    world.shopSections.push({ id: 951 + index, title, description, sale_ids });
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
    is_product_owned: viewer ? world.owns(viewer.id, sale.product_type, sale.product_id) : false,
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
    can_accept: gift.to_user_id === viewer?.id,
    added_on: gift.added_on,
  };
}

/** What somebody owns of a kind, as their backpack lists it. */
export function ownedJson(world: World, userId: number, type: ProductType, id: number): JsonMap {
  const user = world.users.get(userId);
  const product = productJson(world, type, id);
  const common = { id: userId * 10_000 + id, user_id: userId, expires_on: null };
  if (type === 'Sticker_Pack') {
    const expires_on = world.stickerPacks.get(id)?.expires_on ?? null;
    return { ...common, expires_on, added_on: Date.now(), sticker_pack: product };
  }
  if (type === 'Avatar_Frame') {
    return { ...common, avatar_frame: product, is_active: user?.avatar_frame_id === id };
  }
  return product ?? {};
}
