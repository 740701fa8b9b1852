/** @jest-environment node */
import { setErrorGrowl } from '@/core/errors';
import { HttpError } from '@/core/failures';
import { registerService } from '@/core/services';
import { showSuccessGrowl } from '@/core/successGrowl';
import { InventoryShopProductSaleModel, ModelService, User } from '@/models';
import { CurrencyType } from '@/models/currency';
import { transport } from '@/platform/transport';
import { GridService } from '@/realtime/grid/service';
import { AccountService } from '@/services/account/AccountService';
import { loadBalances } from '@/services/account/balances';
import { loadGifts, respondToGift } from '@/services/shop/gifts';
import { buy } from '@/services/shop/purchase';
import { askAboutGift, showNewItem } from '@/services/shop/shopHooks';
import { openStickerPack } from '@/services/stickers/packHooks';
import { StickerService } from '@/services/stickers/StickerService';
import { startSite } from '../../demo-site/testClient.ts';
import { saleJson } from '../../demo-site/world/shop.ts';
import { standingOf } from '../../demo-site/world/standings.ts';
import { seededRandom } from '../seededRandom';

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
  standingOf(world, DEMO).coinBalance = 1_000_000;
  registerService(new ModelService());
  registerService(new AccountService());
  const grid = Object.create(GridService.prototype) as GridService;
  grid.init = () => {};
  grid.onBootstrap = () => () => {};
  registerService(grid);
  registerService(new StickerService());
  jest.mocked(transport).mockImplementation(async ({ url, method, body }) => {
    const path = `/site-api${url.slice(url.search(/\/(web|mobile)\//))}`;
    const data = method === 'POST' ? JSON.parse(String(body)) : undefined;
    const answer = await site.send(path, data).catch(() => {
      throw new HttpError('No answer');
    });
    return { ...answer, headers: { 'content-type': ['application/json'] } };
  });
  openStickerPack.fill(async () => {});
  showNewItem.fill(async () => {});
  setErrorGrowl(() => {});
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
  const paths = ['/purchase/', '/gift/accept/', '/gift/decline/'];
  site.site.faults = paths.flatMap((match) =>
    random() < 0.5 ? [{ match, times: 1, ...troubles[upTo(troubles.length)] }] : [],
  );
  if (random() < 0.3) site.site.faults.push({ match: '/mobile/', status: 0, times: 1 + upTo(3) });
}

test(`purchases and gifts in a storm are paid and answered once (seed ${SEED})`, async () => {
  // A refusal counts as unexpected.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const { world } = site.site;
  const account = AccountService.instance;
  const demo = world.users.get(DEMO);
  const friend = User.register({ id: STAFF, username: 'staff' });
  const packSales = [...world.sales.values()].filter((row) => row.product_type === 'Sticker_Pack');
  const packsBefore = world.packsOf(DEMO).length;
  let spent = 0;
  let bought = 0;
  let sent = 0;
  let taken = 0;

  const pressPrice = async () => {
    const row = packSales[upTo(packSales.length)];
    if (!row) throw new Error('Nothing is for sale.');
    const recipient = random() < 0.4 ? friend : null;
    const sale = InventoryShopProductSaleModel.register(saleJson(world, row, demo));
    const onPaid = () => {
      spent += row.prices.$COIN ?? 0;
      if (recipient) sent++;
      else bought++;
    };
    const order = { sale, currency: CurrencyType.coins, recipient };
    const press = () => buy(order, { confirmGift: async () => true, onPaid });
    await Promise.all([press(), press()]);
  };

  const answerGift = async () => {
    const id = world.newId();
    const product = { product_type: 'Background' as const, product_id: 824 };
    world.gifts.set(id, { id, from_user_id: STAFF, to_user_id: DEMO, added_on: 0, ...product });
    await loadGifts().catch(() => {});
    const pending = account.pendingGifts.peek().find(({ gift }) => gift.peek().id === id);
    askAboutGift.fill(async () => (random() < 0.7 ? 'accept' : 'reject'));
    if (pending) await Promise.all([respondToGift(pending.gift), respondToGift(pending.gift)]);
    if (!world.gifts.has(id)) taken++;
  };

  for (let round = 0; round < ROUNDS; round++) {
    makeTrouble();
    await Promise.all([pressPrice(), random() < 0.5 && answerGift()]);
    expect(account.coinBalance.peek()).toBe(standingOf(world, DEMO).coinBalance);
  }
  site.site.faults = [];
  const packsOnSite = world.packsOf(DEMO).map(({ id }) => id);
  const packsShown = () => StickerService.instance.userPacks.peek().map((pack) => pack.peek().id);
  expect(packsShown().toSorted()).toEqual(packsOnSite.toSorted());
  await loadGifts();

  expect({
    balance: standingOf(world, DEMO).coinBalance,
    packs: packsOnSite.length,
    gifts: [...world.gifts.values()].filter(({ from_user_id }) => from_user_id === DEMO).length,
    waiting: account.pendingGifts.peek().length,
  }).toEqual({
    balance: 1_000_000 - spent,
    packs: packsBefore + bought,
    gifts: sent,
    waiting: [...world.gifts.values()].filter(({ to_user_id }) => to_user_id === DEMO).length,
  });
  expect(Math.min(bought, sent, taken)).toBeGreaterThan(10);
}, 120_000);
