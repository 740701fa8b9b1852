/*
 * Lists quests, shows one, accepts it and pays out its rewards. Progress is kept per user apart
 * from the quest, and progressOf hands out the record whose seen, accepted and claimed marks the
 * handlers set directly. Claiming marks the quest first, then changes stickers, balances and
 * packs, and finally describes the rewards in the reply. Extra things for the app to show, such as
 * an unlocked pack, are pushed onto call.actions.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tellBalances } from '../site/tell.ts';
import { pictureJson } from '../world/pictures.ts';
import {
  countDeed,
  isComplete,
  progressOf,
  type Quest,
  questJson,
  questsOf,
} from '../world/quests.ts';
import { ownedJson } from '../world/shop.ts';
import { standingOf } from '../world/standings.ts';
import { stickerJson } from '../world/stickers.ts';
import { trophyJson } from '../world/trophies.ts';
import { knownAmong, usersJson } from './users.ts';

function findQuest(call: ApiCall): Quest {
  const quest = call.world.quests.get(call.id());
  if (!quest) throw new SiteError(404);
  return quest;
}

/**
 * Returns a list of one row or none, so callers can map over a reward part that may be absent. A
 * missing id is looked up as 0.
 */
function given<Row>(rows: ReadonlyMap<number, Row>, id = 0): Row[] {
  const row = rows.get(id);
  return row ? [row] : [];
}

function claim(call: ApiCall): JsonMap {
  const { world, me, actions } = call;
  const quest = findQuest(call);
  const progress = progressOf(world, me.id, quest);
  // Both an unfinished quest and one already claimed stop here, before anything is paid.
  if (!isComplete(quest, progress) || progress.claimed) return { success: false };
  // Set ahead of the payout, so a second claim is turned away and can't pay twice.
  progress.claimed = true;
  const standing = standingOf(world, me.id);
  for (const { type, amount, media, sticker_id } of quest.rewards) {
    if (sticker_id) {
      // Adding with count 0 provides a row for a sticker the user doesn't have yet; the amount is
      // then added to the stored row.
      world.stickerStock.add(me.id, sticker_id, { count: 0 });
      const owned = world.stickerStock.get(me.id, sticker_id);
      if (owned) owned.count += amount;
    }
    if (type === 7) standing.coinBalance += amount;
    // The charge is capped at max: with charge 90, max 100 and amount 25 it ends at 100, and the
    // other 15 are lost.
    if (type === 6) {
      const { charge, max } = standing.charge as { charge: number; max: number };
      standing.charge.charge = Math.min(max, charge + amount);
    }
    // A reward carries no pack id, so its pack is recognised by having the same picture file.
    // Rewards without a match skip the rest of the loop.
    const pack = [...world.stickerPacks.values()].find((row) => row.media.file === media?.file);
    if (!pack) continue;
    world.give(me.id, 'Sticker_Pack', pack.id);
    const user_sticker_pack = ownedJson(world, me.id, 'Sticker_Pack', pack.id);
    actions.push({ type: 'unlock-sticker-pack', data: { user_sticker_pack } });
  }
  // Sent after the loop so that the balances told include all rewards.
  tellBalances(call);
  const rewards = quest.rewards.map(({ id, type, name, amount, media, sticker_id, trophy_id }) => ({
    id,
    type,
    awarded_on: call.now,
    claimed_on: call.now,
    fallback_name: name,
    fallback_amount: amount,
    fallback_media: pictureJson(media),
    stickers: given(world.stickers, sticker_id).map((row) => ({
      sticker: stickerJson(world, row, me),
      amount,
    })),
    trophy: given(world.trophies, trophy_id).map((row) => trophyJson(world, row, me))[0] ?? null,
  }));
  return { success: true, quest: questJson(world, quest, me), rewards };
}

export const questRoutes: Routes = {
  '/mobile/quest': (call) => {
    const { world, me } = call;
    // Returns a function for askedFields to call, so each of the two lists is put together on
    // demand. Quests that aren't 'daily' fall into the other list.
    const list = (daily: boolean) => () =>
      questsOf(world, me.id)
        .filter(({ repeat_type }) => (repeat_type === 'daily') === daily)
        .map((quest) => questJson(world, quest, me));
    return askedFields(call, { dailyQuests: list(true), quests: list(false) });
  },
  '/mobile/quest/:id': (call) => {
    const { world, me } = call;
    const quest = findQuest(call);
    // Merely opening a quest changes state: it is marked seen before its JSON is built.
    progressOf(world, me.id, quest).seen = true;
    // Participants aren't recorded but derived from ids, which keeps them the same between
    // requests. Quest 7 leaves remainder 1, so users 1, 4, 7 and so on qualify, and knownAmong
    // narrows them down.
    const friends = knownAmong(
      call,
      [...world.users.keys()].filter((id) => id % 3 === quest.id % 3),
    );
    return askedFields(call, {
      quest: () => questJson(world, quest, me),
      participatingFriends: () => usersJson(call, friends.slice(0, 5)),
      participatingFriendCount: () => friends.length,
    });
  },
  'POST /web/dash/quests/accept/:id': (call) => {
    const { world, me } = call;
    const quest = findQuest(call);
    progressOf(world, me.id, quest).accepted = true;
    // Accepting is itself a deed that may move quests forward, so it is counted before the quest
    // is described.
    countDeed(world, me.id, 'start');
    return { success: true, quest: questJson(world, quest, me) };
  },
  'POST /web/dash/quests/claim_all_rewards/:id': claim,
};
