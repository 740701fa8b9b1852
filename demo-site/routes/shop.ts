/*
 * Runs the shop: sales, purchases, gifts, codes to redeem and the collection page. A purchase
 * finds its price, passes the checks, takes the money, and then either gives the product to the
 * buyer or stores a gift that waits for its receiver to accept or decline. Ownership is kept in
 * world through give and owns, which purchases, codes and the collection share. The mobile
 * handlers hand functions to askedFields, keyed by field name, to build their replies.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import { listWish } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tell, tellBalances } from '../site/tell.ts';
import { userJson } from '../world/people.ts';
import { mediaUrl } from '../world/pictures.ts';
import {
  type Gift,
  giftJson,
  ownedJson,
  type ProductType,
  productJson,
  rewardPackOf,
  type Sale,
  saleJson,
  sectionJson,
} from '../world/shop.ts';
import { standingOf } from '../world/standings.ts';
import { stickerJson, stickerPackJson } from '../world/stickers.ts';

/**
 * Maps a currency to the field of the standing that holds it. An unlisted currency gives
 * undefined, which purchase treats as a lack of balance.
 */
const purses: Record<string, 'coinBalance' | 'buxBalance' | undefined> = {
  $COIN: 'coinBalance',
  $BUX: 'buxBalance',
};

function sales(call: ApiCall): JsonMap {
  const { world, user, query } = call;
  const owner = world.users.get(Number(query.get('userId')));
  const pack = rewardPackOf(world, owner);
  // When no owner is found, null is compared, which picks the sales and sections that belong to no
  // user.
  const isTheirs = ({ owner_id }: { owner_id: number | null }) => owner_id === (owner?.id ?? null);
  return {
    sales: [...world.sales.values()].filter(isTheirs).map((sale) => saleJson(world, sale, user)),
    sections: world.shopSections.filter(isTheirs).map(sectionJson),
    shopOwner: owner ? userJson(world, owner, user) : null,
    chargeRewardPack: pack ? stickerPackJson(pack) : null,
  };
}

/** The path names one price of one sale. */
function findPrice(call: ApiCall): { sale: Sale; currency: string; price: number } {
  // The path id is the sale id times ten plus the position of the price: 1234 means sale 123 and
  // its price at position 4. That leaves room for ten prices per sale, and changing their order in
  // prices changes which id means which price.
  const sale = call.world.sales.get(Math.floor(call.id() / 10));
  const [currency, price] = Object.entries(sale?.prices ?? {})[call.id() % 10] ?? [];
  if (!sale || currency === undefined || price === undefined) throw new SiteError(404);
  return { sale, currency, price };
}

/**
 * The checks come before the first change, so a refused purchase leaves balances and belongings as
 * they were.
 */
function purchase(call: ApiCall): JsonMap {
  const { world, me, body, now } = call;
  const { sale, currency, price } = findPrice(call);
  const { product_type, product_id } = sale;
  const purse = purses[currency];
  const standing = standingOf(world, me.id);
  const target = world.users.get(Number(body.target_resource_id));
  // Whoever ends up with the product: the target of a gift, or else the buyer. The ownership check
  // below is about this person, while the money comes from me.
  const owner = target ?? me;
  if (sale.ends_on && sale.ends_on < now) return { success: false, errors: { ended: true } };
  if (!purse || standing[purse] < price) return { success: false, errors: { balance: true } };
  // Sticker packs are exempt because one can be had several times; frames and backgrounds are
  // refused if already owned.
  if (product_type !== 'Sticker_Pack' && world.owns(owner.id, product_type, product_id)) {
    return { success: false, errors: { owned: true } };
  }
  // Taken before tellBalances, so that the balance told is the new one.
  standing[purse] -= price;
  tellBalances(call);
  if (target) {
    // A gift isn't given to the target yet. It waits in world.gifts, and the accept route hands
    // the product over.
    const id = world.newId();
    const gift = { id, from_user_id: me.id, to_user_id: target.id, product_type, product_id };
    sendGift(call, { ...gift, added_on: now });
    return { success: true, new_balance: standing[purse] };
  }
  world.give(me.id, product_type, product_id);
  return {
    success: true,
    new_balance: standing[purse],
    product: ownedJson(world, me.id, product_type, product_id),
  };
}

function sendGift(call: ApiCall, gift: Gift) {
  const { world, me, now } = call;
  // Stored before the notice goes out, since the receiver answers with this id and ownGift must
  // find it.
  world.gifts.set(gift.id, gift);
  tell(call, {
    user_id: gift.to_user_id,
    type: 'shop-gift-received',
    added_on: now,
    from: { resource: 'User', id: me.id },
    to: { resource: 'User', id: gift.to_user_id },
    action: {
      resource: 'Inventory_Shop_Gift',
      id: gift.id,
      // Built for whoever looks at the notice, so the gift is described from the viewer's side.
      model: (viewer) => giftJson(world, gift, viewer),
    },
  });
}

function ownGift(call: ApiCall): Gift {
  const gift = call.world.gifts.get(call.id());
  // An unknown gift gives undefined here, which differs from my id too, so it gets the same 404 as
  // a gift meant for someone else.
  if (gift?.to_user_id !== call.me.id) throw new SiteError(404);
  return gift;
}

/**
 * Narrows free text from the path to a product type, which lets the code below pass it on as one.
 */
const isProductType = (text: string): text is ProductType =>
  ['Avatar_Frame', 'Background', 'Sticker_Pack'].includes(text);

function productFields(call: ApiCall): JsonMap {
  const { world, user, params } = call;
  const { kind = '' } = params;
  const id = call.id();
  const product = isProductType(kind) && productJson(world, kind, id);
  // The type test is repeated so that kind is narrowed for the rest of the method; product alone
  // doesn't tell the compiler that.
  if (!isProductType(kind) || !product) throw new SiteError(404);
  // Takes the first sale that offers this product. Without one there is no owner to show, and the
  // acquisition methods come from rewards.
  const sale = [...world.sales.values()].find(
    (row) => row.product_type === kind && row.product_id === id,
  );
  const owner = world.users.get(sale?.owner_id ?? 0);
  // The other way to get a product: a pack that the first creator found gives as a charge reward.
  // Other kinds and other packs get an empty list.
  const rewards = () => {
    const creator = [...world.users.values()].find((row) => row.is_creator);
    if (kind !== 'Sticker_Pack' || !creator || rewardPackOf(world, creator)?.id !== id) return [];
    return [
      {
        id: `reward-${id}`,
        method: 'charge-reward',
        sticker_pack_id: id,
        sticker_pack_is_premium: false,
        sticker_pack_is_charge_reward: true,
        owner_user_id: creator.id,
        owner_user: userJson(world, creator, user),
      },
    ];
  };
  // Product numbers are per kind, so a frame's id might also be that of some pack. Other kinds
  // therefore look up 0 instead of their own id.
  const stickers = world.stickerPacks.get(kind === 'Sticker_Pack' ? id : 0)?.sticker_ids ?? [];
  return askedFields(call, {
    resource: () => product,
    // A sale takes precedence; the reward is looked at only when the product isn't for sale.
    acquisitionMethods: () =>
      sale
        ? [
            {
              id: `sale-${sale.id}`,
              method: 'shop-purchase',
              sale_id: sale.id,
              sale: saleJson(world, sale, user),
            },
          ]
        : rewards(),
    packContents: () =>
      stickers.flatMap((stickerId) => {
        // Sticker ids without a sticker add an empty list, which flatMap drops.
        const sticker = world.stickers.get(stickerId);
        return sticker ? stickerJson(world, sticker, user) : [];
      }),
    owner: () => (owner ? userJson(world, owner, user) : null),
  });
}

/**
 * Used both for the limit told to the app and for cutting the list, so the two agree.
 */
const MOST_RECIPIENTS = 20;

function saleFields(call: ApiCall): JsonMap {
  const { world, me } = call;
  const sale = world.sales.get(call.id());
  if (!sale) throw new SiteError(404);
  return askedFields(call, {
    possibleGiftRecipientsLimit: () => MOST_RECIPIENTS,
    possibleGiftRecipients: (wanted) => {
      // Both sides are lowercased: 'AN' finds 'Hanna'. An empty filter is contained in every name
      // and so lists friends without narrowing.
      const filter = String((wanted as JsonMap).usernameFilter ?? '').toLowerCase();
      const friends = [...world.users.values()].filter(
        ({ id, username }) =>
          id !== me.id &&
          world.friendshipOf(id, me.id) === 3 &&
          username.toLowerCase().includes(filter),
      );
      // Cut after filtering, so a search looks through all friends and not just the first 20.
      // canGift follows the same ownership rule as purchase, so a friend shown as unable to
      // receive would be refused there too.
      return friends.slice(0, MOST_RECIPIENTS).map((friend) => ({
        user: userJson(world, friend, me),
        canGift:
          sale.product_type === 'Sticker_Pack' ||
          !world.owns(friend.id, sale.product_type, sale.product_id),
      }));
    },
  });
}

/** Codes that can be redeemed, by what they give; for trying the claim page. */
const codes: Record<string, [type: ProductType, id: number] | undefined> = {
  'FROG-FROG-FROG': ['Avatar_Frame', 801],
  'LAMP-IS-ON': ['Background', 822],
  'STICK-WITH-US': ['Sticker_Pack', 653],
};

/**
 * No list of used codes is kept: a code counts as claimed when the user owns its item, however
 * they came by it. The key must already be in capitals, as the codes are.
 */
const claimed = (call: ApiCall, key: string) => {
  const [type, id] = codes[key] ?? [];
  return type !== undefined && id !== undefined && call.world.owns(call.me.id, type, id);
};

function claimFields(call: ApiCall): JsonMap {
  // Keys arrive as unknown values and in whatever case they were typed; 'lamp-is-on' finds
  // 'LAMP-IS-ON'.
  const item = (key: unknown) => codes[String(key).toUpperCase()];
  return askedFields(call, {
    keyClaimStatus: (key) => {
      if (!item(key)) return 'invalid-key';
      return claimed(call, String(key).toUpperCase()) ? 'claimed' : 'unclaimed';
    },
    keyItemType: (key) => item(key)?.[0] ?? '',
    keyItem: (key) => {
      const [type, id] = item(key) ?? [];
      return type && id ? productJson(call.world, type, id) : null;
    },
  });
}

/**
 * Checks again what keyClaimStatus reports, since this route can be called without asking first.
 * Refusals are told through claim_result, not an error status.
 */
function claim(call: ApiCall): JsonMap {
  const key = (call.params.key ?? '').toUpperCase();
  const [type, id] = codes[key] ?? [];
  if (!type || !id) return { claim_result: 'invalid-key' };
  if (claimed(call, key)) return { claim_result: 'cannot-claim' };
  call.world.give(call.me.id, type, id);
  // Background keeps its name, while the others get a prefix and lose the underscore:
  // 'Avatar_Frame' becomes 'User_AvatarFrame' and 'Sticker_Pack' becomes 'User_StickerPack'.
  const item_type = type === 'Background' ? type : `User_${type.replace('_', '')}`;
  // Read after give, because it describes the item as the user's own.
  const item = ownedJson(call.world, call.me.id, type, id);
  return { success: true, claim_result: 'claimed', item_type, item };
}

const PER_PAGE = 24;

/** Everything that can be collected, and whether whoever looks at it has it. */
function collection(call: ApiCall): JsonMap {
  const { world, user } = call;
  // Without a signed-in user, the ownership questions below are asked about user 0.
  const viewerId = user?.id ?? 0;
  // Builds the three lists afresh on every call, so asking for both the items and the counts does
  // this work twice.
  const rows = (): Record<string, JsonMap[]> => {
    // The type goes into the id because a frame and a sticker may share a number. parts is spread
    // last, so a description or acquisition given there replaces the empty default.
    const row = (type: string, id: number, parts: JsonMap, isUnlocked: boolean) => ({
      id: `${type}:${id}`,
      inventory_collection_id: '1',
      type,
      description: '',
      is_secret: false,
      is_unlocked: isUnlocked,
      acquisition: [],
      ...parts,
    });
    const frames = [...world.avatarFrames.values()].map((frame) => {
      const { id, name, rarity, description, image_url } = frame;
      const parts = { name, rarity, description, image_url };
      return row(
        'Avatar_Frame',
        Number(id),
        parts,
        world.owns(viewerId, 'Avatar_Frame', Number(id)),
      );
    });
    const backgrounds = [...world.backgrounds.values()].map(({ id, name, rarity, media_item }) => {
      const { img_url } = media_item as JsonMap;
      const parts = { name, rarity, image_url: img_url };
      return row('Background', Number(id), parts, world.owns(viewerId, 'Background', Number(id)));
    });
    const stickers = [...world.stickers.values()].map((sticker) => {
      // A sticker may be in several packs; the first one found is named as the way to get it.
      const pack = [...world.stickerPacks.values()].find((p) => p.sticker_ids.includes(sticker.id));
      const { name, rarity, id, figure } = sticker;
      const parts = {
        name,
        rarity,
        image_url: mediaUrl(`stickers/${figure}.webp`, 200),
        sticker_mastery: stickerJson(world, sticker, user).mastery,
        acquisition: pack
          ? [
              {
                id: `pack-${pack.id}`,
                method: 'pack-open',
                sticker_pack_id: pack.id,
                sticker_pack_is_premium: false,
                sticker_pack_is_charge_reward: false,
              },
            ]
          : [],
      };
      // Stickers are checked in stickerStock, apart from frames and backgrounds, which go through
      // owns.
      return row('Sticker', id, parts, world.stickerStock.has(viewerId, id));
    });
    return { Avatar_Frame: frames, Background: backgrounds, Sticker: stickers };
  };
  // Applies read to each list and keeps the type as key; reading the length turns lists of 3, 5
  // and 40 into { Avatar_Frame: 3, Background: 5, Sticker: 40 }.
  const each = (read: (list: JsonMap[]) => unknown) => {
    return Object.fromEntries(Object.entries(rows()).map(([type, list]) => [type, read(list)]));
  };
  const fields = askedFields(call, {
    collectibles: (wanted) => {
      // One position pages through all types at once: pos 24 gives items 24 to 47 of each, and a
      // type with fewer items gives an empty list.
      const start = Number(listWish(wanted).pos) || 0;
      return each((list) => list.slice(start, start + PER_PAGE));
    },
    collectibleCount: () => each((list) => list.length),
    users: () =>
      [...world.users.values()]
        .filter(({ is_creator }) => is_creator)
        .map((row) => userJson(world, row, user)),
  });
  // Sent along so the app knows how far to move pos for the next page.
  return { ...fields, per_page: PER_PAGE };
}

export const shopRoutes: Routes = {
  'GET /web/inventory/shop/sales': sales,
  'POST /web/inventory/shop/purchase/:id': purchase,
  '/mobile/shop-product/:kind/:id': productFields,
  '/mobile/shop-sale/:id': saleFields,
  'GET /web/inventory/gift/received': ({ world, me }) => ({
    gifts: [...world.gifts.values()]
      .filter(({ to_user_id }) => to_user_id === me.id)
      .map((gift) => giftJson(world, gift, me)),
  }),
  'POST /web/inventory/gift/accept/:id': (call) => {
    // ownGift throws before anything changes if the gift isn't mine. Once the gift is deleted,
    // accepting it again ends in 404, so the product is handed over once.
    const { id, product_type, product_id } = ownGift(call);
    call.world.gifts.delete(id);
    call.world.give(call.me.id, product_type, product_id);
    return { success: true, product: ownedJson(call.world, call.me.id, product_type, product_id) };
  },
  'POST /web/inventory/gift/decline/:id': (call) => {
    call.world.gifts.delete(ownGift(call).id);
    return { success: true };
  },
  '/mobile/inventory-claim': claimFields,
  'POST /web/inventory/claim/:key': claim,
  '/mobile/inventory-collection': collection,
};
