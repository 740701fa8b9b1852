/*
 * Shows, places and wins stickers. A sticker goes from a pack into the user's stock and from there
 * onto a post, comment, picture or poll, and counts are changed in place along the way. findTarget
 * gives these different things one shape, so place can treat them alike. A charged sticker also
 * uses up charge and, where there is a post, is recorded as support and may earn a reward pack.
 * Mastery grows with each sticker placed.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tell } from '../site/tell.ts';
import { commentJson } from '../world/comments.ts';
import { Dice } from '../world/dice.ts';
import { pollJson } from '../world/polls.ts';
import { type Post, postJson, postPictureJson } from '../world/posts.ts';
import { countDeed } from '../world/quests.ts';
import { ownedJson, ownedPackJson, rewardPackOf } from '../world/shop.ts';
import { standingOf } from '../world/standings.ts';
import {
  addToCounts,
  type Sticker,
  type StickerCounts,
  stickerJson,
  stickerPackJson,
  stickersOnPart,
} from '../world/stickers.ts';

interface Target {
  stickers: StickerCounts;
  /**
   * A function and not a value, because place calls it after adding the sticker and the reply must
   * show the new counts.
   */
  json: () => JsonMap | null;
  /** How the post around it looks. */
  parent?: () => JsonMap;
  /** The post itself, or the one around it. */
  post?: Post;
}

/**
 * Tries posts and comments first, as they carry their own sticker counts, and then the parts of a
 * post. What matches none of these gives 404.
 */
function findTarget({ world, user }: ApiCall, resource: unknown, id: unknown): Target {
  const post = resource === 'Emberlit_Post' && world.posts.get(Number(id));
  if (post) return { stickers: post.stickers, json: () => postJson(world, post, user), post };
  const comment = resource === 'Comment' && world.comments.get(Number(id));
  if (comment) return { stickers: comment.stickers, json: () => commentJson(world, comment, user) };
  const part = findPart(world, user, resource, id);
  if (!part) throw new SiteError(404);
  // Pictures and polls have their counts fetched by resource and id; findPart supplies the rest of
  // the target.
  return { stickers: stickersOnPart(world, String(resource), Number(id)), ...part };
}

/** A picture or the poll of a post. */
function findPart(
  world: ApiCall['world'],
  user: ApiCall['user'],
  resource: unknown,
  id: unknown,
): Omit<Target, 'stickers'> | null {
  // Parts are found by going through the posts, which also yields the post around them. That post
  // is what lets a charged sticker on a picture reach the post's creator.
  for (const post of world.posts.values()) {
    const parent = () => postJson(world, post, user);
    const picture = resource === 'MediaItem' && post.media.find((item) => item.id === Number(id));
    if (picture) return { json: () => postPictureJson(world, picture), parent, post };
    const { poll } = post;
    if (resource === 'Poll' && poll?.id === Number(id)) {
      return { json: () => pollJson(poll, user), parent, post };
    }
  }
  return null;
}

/** Every sticker on a target, each at a place of its own that stays the same. */
function placements(call: ApiCall): JsonMap {
  const { world, params, user } = call;
  const target = findTarget(call, params.resource, params.id);
  // The key has the same 'resource/id' form that place writes; change one and stored places are no
  // longer found.
  const placed = world.placements.get(`${params.resource}/${params.id}`) ?? [];
  // Seeded with the target and not the time, so the same rolls come back on the next request.
  const dice = new Dice(`${params.resource}/${params.id}`);
  // Leaves each target a block of ids, with pictures in its upper half: post 3 starts at 30000,
  // picture 3 at 35000. Sticker 612 adds (612 - 600) * 100, so its third copy on post 3 gets
  // 31202. Sticker ids 600 to 649 stay within one half.
  const first = Number(params.id) * 10_000 + (params.resource === 'MediaItem' ? 5000 : 0);
  const stickers = [...target.stickers].flatMap(([id, { count, charged }]) => {
    const sticker = world.stickers.get(id);
    const known = placed.filter(({ sticker_id }) => sticker_id === id);
    if (!sticker) return [];
    // At most 12 copies of a sticker are shown, however high the count. Rolls from 0 to 1 become
    // positions from 0.08 to 0.92, which keeps stickers off the edge. A stored place, if there is
    // one for this copy, is spread over the rolled values and replaces them.
    return Array.from({ length: Math.min(count, 12) }, (_, i) => ({
      id: first + (id - 600) * 100 + i,
      position_x: 0.08 + dice.next() * 0.84,
      position_y: 0.08 + dice.next() * 0.84,
      rotation: dice.next(),
      is_charged: i < charged,
      ...known[i],
      sticker: stickerJson(world, sticker, user),
      target_data: {},
    }));
  });
  return { stickers };
}

/**
 * Stickers the user can place now. A row whose count has dropped to 0 stays in the stock but is
 * left out here.
 */
const stock = ({ world, me }: ApiCall) =>
  [...world.stickers.values()].flatMap((sticker) => {
    const owned = world.stickerStock.get(me.id, sticker.id);
    return owned && owned.count > 0 ? { sticker, count: owned.count } : [];
  });

function ownedStickers(call: ApiCall): JsonMap {
  const owned = stock(call);
  return {
    stickerCounts: owned.map(({ sticker, count }) => {
      const { img_url } = stickerJson(call.world, sticker, call.me);
      return { sticker_id: sticker.id, img_url, count, charged_count: 0 };
    }),
    stickers: owned.map(({ sticker }) => stickerJson(call.world, sticker, call.me)),
  };
}

/**
 * Finding the target comes first and may throw, and the checks on stock and charge follow, so
 * nothing is spent unless the sticker can be placed.
 */
function place(call: ApiCall): JsonMap {
  const { world, me, body } = call;
  const target = findTarget(call, body.resource, body.resourceId);
  const sticker = world.stickers.get(Number(body.stickerId));
  const owned = sticker && world.stickerStock.get(me.id, sticker.id);
  const standing = standingOf(world, me.id);
  const charge = standing.charge as { charge: number; costs: { sticker: number } };
  // Only a real true counts; the text 'true' places an ordinary sticker.
  const isCharged = body.isCharged === true;
  if (!sticker || !owned?.count) return { success: false, errors: { sticker: true } };
  if (isCharged && charge.charge < charge.costs.sticker) return { success: false };
  owned.count -= 1;
  if (isCharged) charge.charge -= charge.costs.sticker;
  // Raises the count that the target's JSON and placements read; the exact spot is stored
  // separately below.
  addToCounts(target.stickers, sticker.id, isCharged);
  const key = `${body.resource}/${body.resourceId}`;
  const at = {
    sticker_id: sticker.id,
    position_x: Number(body.positionX) || 0,
    position_y: Number(body.positionY) || 0,
    rotation: Number(body.rotation) || 0,
    is_charged: isCharged,
  };
  // Places are appended, so the order of placing decides which stored spot belongs to which copy
  // in placements.
  world.placements.set(key, [...(world.placements.get(key) ?? []), at]);
  // A comment target has no post, so a charged sticker there brings neither support nor reward.
  if (isCharged && target.post) {
    support(call, target.post, { ...at, id: world.newId() }, sticker);
    reward(call, target.post);
  }
  countDeed(world, me.id, 'sticker');
  celebrateMastery(call, sticker.id);
  // Built last, so both show the sticker just placed. parent is undefined for posts and comments,
  // which have nothing around them here.
  return { success: true, resource: target.json(), parent: target.parent?.() };
}

/** Whoever made the post hears of a charged sticker, and who has given it. */
function support(call: ApiCall, post: Post, at: JsonMap & { id: number }, sticker: Sticker) {
  const { world, me, now } = call;
  // The support record shares its id with the placement in the notice, so the two can be matched
  // later.
  const row = { id: at.id, creator_id: post.user_id, user_id: me.id, post_id: post.id };
  world.support.set(row.id, { ...row, added_on: now, thanks: null });
  tell(call, {
    user_id: post.user_id,
    type: 'charged-sticker',
    added_on: now,
    from: { resource: 'User', id: me.id },
    to: { resource: 'Emberlit_Post', id: post.id },
    action: {
      resource: 'Sticker_Placement',
      id: at.id,
      // Made for each viewer, because the sticker's JSON depends on who looks at it.
      model: (viewer) => ({
        ...at,
        sticker: stickerJson(world, sticker, viewer),
        target_data: { host_user_id: post.user_id },
      }),
    },
  });
}

/** What the giver of a charged sticker gets for it, and the creator. */
function reward({ world, me, actions }: ApiCall, post: Post) {
  const creator = world.users.get(post.user_id);
  const pack = rewardPackOf(world, creator);
  // Without a reward pack neither side gets anything, the creator's experience included.
  if (!creator || !pack) return;
  creator.creator_experience += 20;
  // The pack goes to the giver, me, while the experience above went to the creator.
  world.give(me.id, 'Sticker_Pack', pack.id);
  const user_sticker_pack = ownedJson(world, me.id, 'Sticker_Pack', pack.id);
  actions.push({ type: 'unlock-sticker-pack', data: { user_sticker_pack } });
}

const MASTERED = 50;

/**
 * Counts a placed sticker and reports progress at every fifth one up to MASTERED: at 5, 10 and so
 * on to 50, then no more.
 */
function celebrateMastery(call: ApiCall, stickerId: number) {
  const { world, me, actions } = call;
  // Provides a row at 0 for the first placement, so the count below has something to raise.
  world.stickersPlaced.add(me.id, stickerId, { count: 0 });
  const placed = world.stickersPlaced.get(me.id, stickerId);
  const sticker = world.stickers.get(stickerId);
  if (!placed || !sticker) return;
  placed.count += 1;
  // The test against MASTERED would still announce the last step if that number were not a
  // multiple of five.
  if (placed.count > MASTERED || (placed.count % 5 !== 0 && placed.count !== MASTERED)) return;
  const data = { sticker: stickerJson(world, sticker, me), progress: placed.count, max: MASTERED };
  actions.push({ type: 'sticker-mastery-progress', data });
}

function openPack(call: ApiCall): JsonMap {
  const { world, me } = call;
  // The path id is that of the owned copy, not of the kind of pack, since a user can hold several
  // of one kind.
  const owned = world.ownedPacks.get(call.id());
  // A copy that belongs to someone else is treated as not found and ends in 'already-opened', as
  // does an unknown id.
  const pack = owned?.user_id === me.id ? world.stickerPacks.get(owned.pack_id) : undefined;
  if (pack?.expires_on && pack.expires_on < call.now) {
    return { success: false, reason: 'pack-expired' };
  }
  if (!pack) return { success: false, reason: 'already-opened' };
  // The copy is used up before the stickers are handed out, so opening it again wins nothing. An
  // expired pack returned earlier and isn't deleted.
  world.ownedPacks.delete(call.id());
  const dice = new Dice(`${call.now}`);
  // The pack's stickers are dealt in order first, and further places are drawn at random. With 3
  // ids and a payout of 5, the three come once each, followed by two picks that may repeat them.
  const won = Array.from(
    { length: pack.payout },
    (_, i) => pack.sticker_ids[i] ?? dice.pick(pack.sticker_ids),
  );
  // Goes through won one by one, so a sticker won twice raises its count by two.
  for (const id of won) {
    world.stickerStock.add(me.id, id, { count: 0 });
    const owned = world.stickerStock.get(me.id, id);
    if (owned) owned.count += 1;
  }
  const stickers = won.flatMap((id) => world.stickers.get(id) ?? []);
  return { success: true, stickers: stickers.map((row) => stickerJson(world, row, me)) };
}

function stickerFields(call: ApiCall): JsonMap {
  const { world, me } = call;
  const packs = [...world.stickerPacks.values()];
  return askedFields(call, {
    ownedPacks: () => world.packsOf(me.id).map((pack) => ownedPackJson(world, pack)),
    ownedStickers: () => ownedStickers(call),
    unreadStickerIds: () => [],
    // Covers stickers the user has placed before but holds none of now, so their mastery can still
    // be shown.
    unownedStickerMasteries: () => ({
      stickers: [...world.stickers.values()]
        .filter(
          ({ id }) => !world.stickerStock.get(me.id, id)?.count && world.placedCount(me.id, id),
        )
        .map((sticker) => stickerJson(world, sticker, me)),
    }),
    packContents: (wanted) => {
      const pack = world.stickerPacks.get(Number((wanted as JsonMap).packId));
      const stickers = pack?.sticker_ids.flatMap((id) => world.stickers.get(id) ?? []) ?? [];
      return stickers.map((sticker) => stickerJson(world, sticker, me));
    },
    packs: (wanted) => {
      // The wish names its packs as a list of ids; anything but a list gives no packs.
      const { id: ids } = wanted as JsonMap;
      return packs.filter(({ id }) => Array.isArray(ids) && ids.includes(id)).map(stickerPackJson);
    },
  });
}

export const stickerRoutes: Routes = {
  '/mobile/sticker': stickerFields,
  'GET /web/stickers/fetch/:resource/:id': placements,
  'GET /web/stickers/placeable/:resource/:id': (call) => {
    // The resource and id in the path aren't read: the reply lists the user's stock and charge,
    // whatever the target.
    const { charge, max, costs } = standingOf(call.world, call.me.id).charge as {
      charge: number;
      max: number;
      costs: { sticker: number };
    };
    const numbers = { currentCharge: charge, maxCharge: max, chargeCost: costs.sticker };
    return { ...ownedStickers(call), ...numbers };
  },
  'POST /web/stickers/place': place,
  'POST /web/stickers/open-pack/:id': openPack,
};
