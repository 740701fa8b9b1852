/** @jest-environment node */
import { drawErrorGrowl } from '@/core/errors';
import { HttpError } from '@/core/failures';
import { registerService } from '@/core/services';
import { showSuccessGrowl } from '@/core/successGrowl';
import { InventoryShopProductSaleModel, ModelService, User } from '@/models';
import { CurrencyType } from '@/models/currency';
import { transport } from '@/platform/transport';
import { GridService } from '@/realtime/grid/service';
import { AccountService } from '@/services/account/AccountService';
import { loadBalances } from '@/services/account/balances';
import { KeyClaim, KeyClaimStatus } from '@/services/claims/KeyClaim';
import { actOnQuest } from '@/services/quests/actOnQuest';
import { QuestService } from '@/services/quests/QuestService';
import { loadGifts, respondToGift } from '@/services/shop/gifts';
import { purchaseShopProduct } from '@/services/shop/purchase';
import { askAboutGift, showNewItem } from '@/services/shop/shopHooks';
import { openStickerPack } from '@/services/stickers/packHooks';
import { StickerService } from '@/services/stickers/StickerService';
import { startSite } from '../../demo-site/testClient.ts';
import { isComplete, progressOf } from '../../demo-site/world/quests.ts';
import { saleJson } from '../../demo-site/world/shop.ts';
import { standingOf } from '../../demo-site/world/standings.ts';
import { seededRandom } from '../seededRandom';

// Waits made with the app's sleep end at once, so that they cost the storm no time. The rest of
// the module stays real.
jest.mock('@/core/async', () => ({
  ...jest.requireActual('@/core/async'),
  sleep: async () => {},
}));

const ROUNDS = 200;
const SEED = Number(process.env.SOAK_SEED ?? Math.floor(Math.random() * 1e9));
const DEMO = 1;
const STAFF = 2;

const random = seededRandom(SEED);
const upTo = (limit: number) => Math.floor(random() * limit);

let site: Awaited<ReturnType<typeof startSite>>;

beforeAll(async () => {
  site = await startSite();
  await site.signIn('demo');
  const { world } = site.site;
  // The final balance is reckoned from this sum.
  standingOf(world, DEMO).coinBalance = 1_000_000;
  registerService(new ModelService());
  registerService(new AccountService());
  // Built without running the constructor, so there is no connection. The replaced methods do
  // nothing, except that whenBootstrapped runs its task immediately. No event reports a new
  // balance or pack here, so the app has to ask the site.
  const grid = Object.create(GridService.prototype) as GridService;
  grid.init = () => {};
  grid.onBootstrap = () => () => {};
  grid.onNotificationEvent = () => () => {};
  grid.whenBootstrapped = async (task) => task();
  registerService(grid);
  registerService(new StickerService());
  registerService(new QuestService());
  jest.mocked(transport).mockImplementation(async ({ url, method, body }) => {
    // Keeps the path from /web/ or /mobile/ on and puts it behind the demo site's prefix, whatever
    // came before it in the address.
    const path = `/site-api${url.slice(url.search(/\/(web|mobile)\//))}`;
    const data = method === 'POST' ? JSON.parse(String(body)) : undefined;
    // A request that breaks off has to look to the app like a failure of the network, not like an
    // error of the test client.
    const answer = await site.send(path, data).catch(() => {
      throw new HttpError('No answer');
    });
    return { ...answer, headers: { 'content-type': ['application/json'] } };
  });
  // These hooks would otherwise involve the screen. Filled like this they finish without anyone
  // tapping.
  openStickerPack.fill(async () => {});
  showNewItem.fill(async () => {});
  drawErrorGrowl.fill(() => {});
  showSuccessGrowl.fill(() => {});
  // The first answer tells who is signed in.
  await loadBalances();
  await loadBalances();
});

afterAll(() => site.close());

const troubles = [
  { losesAnswer: true },
  { status: 0 },
  { status: 502 },
  { delayMs: 15 },
  { body: { payload: { success: false } } },
];

/** Strikes what changes something, and now and then also the question what became of it. */
function makeTrouble() {
  // One path for each action of the storm that changes something on the site.
  const paths = [
    '/purchase/',
    '/gift/accept/',
    '/gift/decline/',
    '/inventory/claim/',
    '/claim_all_rewards/',
  ];
  // Assigning a new list drops faults that the last round did not use up. Each path is hit with a
  // chance of one half, and only once, so a later attempt in the same round can get through.
  site.site.faults = paths.flatMap((match) =>
    random() < 0.5 ? [{ match, times: 1, ...troubles[upTo(troubles.length)] }] : [],
  );
  if (random() < 0.3) site.site.faults.push({ match: '/mobile/', status: 0, times: 1 + upTo(3) });
}

/**
 * Waits until the balance on the screen is right. It is read from the site, which may take some
 * attempts.
 */
async function untilTrue(isSo: () => boolean) {
  // Checks before the first wait and then up to 500 times, 10 ms apart, which is about five
  // seconds. A balance that is already right costs no time.
  for (let left = 500; !isSo(); left--) {
    if (left === 0) throw new Error('The balance on the screen is not what the site says.');
    // A real timer, because the mocked sleep would use up the attempts before an answer could
    // arrive.
    await new Promise((resolve) => setTimeout(resolve, 10));
  }
}

test(`a storm makes nobody pay, get or send anything twice (seed ${SEED})`, async () => {
  // A refusal counts as unexpected.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const { world } = site.site;
  const account = AccountService.instance;
  const quests = QuestService.instance;
  const demo = world.users.get(DEMO);
  const friend = User.register({ id: STAFF, username: 'staff' });
  const packSales = [...world.sales.values()].filter((row) => row.product_type === 'Sticker_Pack');
  const packsBefore = world.packsOf(DEMO).length;
  // The test keeps its own books in these counters and compares them with the site at the end.
  let spent = 0;
  let bought = 0;
  let sent = 0;
  let taken = 0;
  let earned = 0;
  let claimed = 0;

  const pressPrice = async () => {
    const row = packSales[upTo(packSales.length)];
    if (!row) throw new Error('Nothing is for sale.');
    const recipient = random() < 0.4 ? friend : null;
    const sale = InventoryShopProductSaleModel.register(saleJson(world, row, demo));
    // Runs when the app reports the purchase as paid. A payment reported twice, or made without
    // being reported, puts the books at odds with the site.
    const onPaid = () => {
      spent += row.prices.$COIN ?? 0;
      if (recipient) sent++;
      else bought++;
    };
    const order = { sale, currency: CurrencyType.coins, recipient };
    const press = () => purchaseShopProduct(order, { confirmGift: async () => true, onPaid });
    // Both presses carry the same order and start before either has an answer, like a double tap.
    // Whether only one was paid shows in the balance and in the number of packs and gifts.
    await Promise.all([press(), press()]);
  };

  const answerGift = async () => {
    const id = world.newId();
    const product = { product_type: 'Background' as const, product_id: 824 };
    // Put straight into the world, so each call has a new gift waiting.
    world.gifts.set(id, { id, from_user_id: STAFF, to_user_id: DEMO, added_on: 0, ...product });
    await loadGifts().catch(() => {});
    // Missing when loading failed. The gift then stays on the site and is counted among those
    // waiting at the end.
    const pending = account.pendingGifts.peek().find(({ gift }) => gift.peek().id === id);
    askAboutGift.fill(async () => (random() < 0.7 ? 'accept' : 'reject'));
    if (pending) await Promise.all([respondToGift(pending.gift), respondToGift(pending.gift)]);
    // Judged by the site, not by what the app was told: a gift that is gone was either accepted or
    // declined.
    if (!world.gifts.has(id)) taken++;
  };

  const claimKey = async () => {
    const owners = world.possessions.get('Avatar_Frame/801');
    // Taking the frame away again lets the same key be claimed in every round.
    owners?.delete(DEMO);
    const claim = new KeyClaim('FROG-FROG-FROG');
    await claim.load();
    // Trouble while loading can leave another status, and then there is nothing to press.
    if (claim.status.peek() !== KeyClaimStatus.unclaimed) return;
    const [item, second] = await Promise.all([claim.claim(), claim.claim()]);
    // The second claim must come back empty, and the first may bring an item exactly when the site
    // lists the user as an owner. A lost answer must therefore not be taken for a refusal.
    expect([item !== null, second]).toEqual([owners?.has(DEMO), null]);
    if (item) claimed++;
  };

  const finished = [...world.quests.values()].find(
    (quest) => quest.begins === 'done' && isComplete(quest, progressOf(world, DEMO, quest)),
  );
  if (!finished) throw new Error('No quest has rewards to collect.');
  // Coins come from the amount of the first reward of type 7, while packs are the number of
  // rewards of type 8, whatever their amounts.
  const coins = finished.rewards.find(({ type }) => type === 7)?.amount ?? 0;
  const packsEarned = finished.rewards.filter(({ type }) => type === 8).length;

  const collectRewards = async () => {
    const progress = progressOf(world, DEMO, finished);
    // Reopens the reward on the site so that it can be collected again. The app learns of it only
    // through the fetch below.
    progress.claimed = false;
    await quests.fetchQuests().catch(() => {});
    const quest = quests.quests.peek().find((held) => held.peek().id === finished.id);
    // After a failed fetch the app may still hold the quest as collected, and the round then goes
    // without a press.
    if (!quest?.peek().hasUnclaimedRewards) return;
    const press = () => actOnQuest(quest, 'collect').catch(() => {});
    await Promise.all([press(), press()]);
    // After both presses the app must agree with the site, whether the reward was paid out or not.
    expect(quest.peek().hasUnclaimedRewards).toBe(!progress.claimed);
    if (progress.claimed) earned++;
  };

  for (let round = 0; round < ROUNDS; round++) {
    makeTrouble();
    // An action that is not drawn leaves false in the list, which Promise.all accepts as already
    // finished.
    await Promise.all([pressPrice(), random() < 0.5 && answerGift(), random() < 0.5 && claimKey()]);
    // Not at once: only the balance tells whether a gift was paid that got no answer.
    if (random() < 0.5) await collectRewards();
    // Each round ends in agreement, so a wrong balance is caught in the round that caused it.
    await untilTrue(() => account.coinBalance.peek() === standingOf(world, DEMO).coinBalance);
  }
  // The closing reads must not be struck by a fault left from the last round.
  site.site.faults = [];
  const packsOnSite = world.packsOf(DEMO).map(({ id }) => id);
  const packsShown = () => StickerService.instance.userPacks.peek().map((pack) => pack.peek().id);
  // The app must show the same packs as the site, with none missing or doubled. Their order does
  // not matter.
  expect(packsShown().toSorted()).toEqual(packsOnSite.toSorted());
  await loadGifts();

  // If 500 coins were spent and a reward of 100 was collected twice, the balance has to be
  // 1,000,000 - 500 + 200 = 999,700. A second charge, pack or gift for one press breaks one of
  // these sums.
  expect({
    balance: standingOf(world, DEMO).coinBalance,
    packs: packsOnSite.length,
    gifts: [...world.gifts.values()].filter(({ from_user_id }) => from_user_id === DEMO).length,
    waiting: account.pendingGifts.peek().length,
  }).toEqual({
    balance: 1_000_000 - spent + earned * coins,
    packs: packsBefore + bought + earned * packsEarned,
    gifts: sent,
    waiting: [...world.gifts.values()].filter(({ to_user_id }) => to_user_id === DEMO).length,
  });
  // Each kind of action must have succeeded at least eleven times, or the sums above would prove
  // little.
  expect(Math.min(bought, sent, taken, earned, claimed)).toBeGreaterThan(10);
}, 600_000);
