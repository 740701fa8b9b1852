/*
 * Tests what becomes of a gift once the user has answered, or hasn't, with `transport` mocked in
 * place of the network. A test puts a gift in the pending list, sets the user's answer and the
 * site's reply, and runs `respondToGift`. It then compares the requests, the growls and the
 * pending list. Services and the collecting arrays are new for each test, while the mocked
 * `transport` is reset by the tests themselves.
 */
import { drawErrorGrowl } from '@/core/errors';
import { HttpError } from '@/core/failures';
import { registerService } from '@/core/services';
import { showSuccessGrowl } from '@/core/successGrowl';
import { Collectible, InventoryShopGiftModel, ModelService } from '@/models';
import { transport } from '@/platform/transport';
import { GridService } from '@/realtime/grid/service';
import { AccountService } from '../account/AccountService';
import { respondToGift, waitsForAnswer } from './gifts';
import { askAboutGift, type GiftAnswer, showNewItem } from './shopHooks';

const dusk = { id: 3, name: 'Dusk', media_item: { id: 7 } };
const giftMap = { id: 5, product_type: 'Background', product: dusk, can_accept: true };

interface Answer {
  success: boolean;
  gifts?: object[];
  product?: object;
}

let growls: string[];
let successes: string[];
let shown: string[];

beforeEach(() => {
  registerService(new ModelService());
  registerService(new AccountService());
  // `Object.create` gives a grid service without running its constructor, and the three replaced
  // methods keep it from connecting or subscribing.
  const grid = Object.create(GridService.prototype) as GridService;
  grid.init = () => {};
  grid.onBootstrap = () => () => {};
  grid.onNotificationEvent = () => () => {};
  registerService(grid);
  growls = [];
  successes = [];
  shown = [];
  drawErrorGrowl.fill((text) => growls.push(text));
  showSuccessGrowl.fill((text) => successes.push(text));
  showNewItem.fill(async (item) => void shown.push(item.peek().name ?? ''));
});

const payload = (reply: object) => ({
  status: 200,
  headers: { 'content-type': ['application/json'] },
  text: JSON.stringify({ payload: reply }),
});

/**
 * Fills the list directly rather than through `loadGifts`, so no reading request turns up in
 * `asked`. It replaces the whole list, which is why `isPending` only needs to look at the length.
 */
function pendGift(product: object = dusk) {
  const gift = InventoryShopGiftModel.register({ ...giftMap, product });
  AccountService.instance.pendingGifts.set([{ gift, product: gift.value.product as never }]);
  return gift;
}

/**
 * The pattern cuts everything up to the last "gift", so a path ending in
 * `/inventory/gift/accept/5` becomes `/accept/5`, and reading the list shows as `/received`.
 */
const asked = () => jest.mocked(transport).mock.calls.map(([{ url }]) => url.replace(/.*gift/, ''));
const isPending = () => AccountService.instance.pendingGifts.value.length === 1;

async function respond(answer: GiftAnswer | null, reply: Answer, product: object = dusk) {
  const gift = pendGift(product);
  // The id joins the type and the id of `dusk`, so unlocking the accepted product shows on this
  // item.
  const item = Collectible.register({ id: 'Background:3', type: 'Background' });
  jest.mocked(transport).mockReset();
  jest.mocked(transport).mockResolvedValue(payload(reply));
  askAboutGift.fill(async () => answer);

  await respondToGift(gift);

  return {
    asked: asked(),
    isPending: isPending(),
    isUnlocked: item.value.isUnlocked,
    shown,
    growls: growls.length,
  };
}

// In the refused cases `success: false` makes `send` read the gifts again. The reply still lists
// gift 5, so the error is passed on, the gift stays and one growl appears. The rows for refusals
// leave out `asked`, since that extra read is in it too.
test.each<[string, GiftAnswer | null, Answer, Partial<Awaited<ReturnType<typeof respond>>>]>([
  [
    'taken',
    'accept',
    { success: true, product: dusk },
    { asked: ['/accept/5'], isPending: false, isUnlocked: true, shown: ['Dusk'], growls: 0 },
  ],
  [
    'taken, which the site refuses',
    'accept',
    { success: false, gifts: [giftMap] },
    { isPending: true, isUnlocked: false, shown: [], growls: 1 },
  ],
  [
    'turned down',
    'reject',
    { success: true },
    { asked: ['/decline/5'], isPending: false, isUnlocked: false, growls: 0 },
  ],
  [
    'turned down, which the site refuses',
    'reject',
    { success: false, gifts: [giftMap] },
    { isPending: true, growls: 1 },
  ],
  ['left alone', null, { success: true }, { asked: [], isPending: true, growls: 0 }],
])('a gift that is %s', async (_name, answer, reply, result) => {
  expect(await respond(answer, reply)).toMatchObject(result);
});

// An empty map gives the gift no product, so `respondToGift` growls and returns before the
// question, and the prepared "accept" is never used.
test('a gift of something unknown asks nobody', async () => {
  const result = await respond('accept', { success: true }, {});
  expect(result).toMatchObject({ asked: [], isPending: true });
  expect(growls).toEqual(['Uh oh, something went wrong. Please try again later.']);
});

// The lost answer alone doesn't settle anything; the list read afterwards does. An empty list
// means that the gift was taken, and the user gets the success growl. If gift 5 is still listed,
// the error is shown and the gift can be answered again.
test.each([
  ['took the gift', [], { isPending: false, growls: 0, successes: 1 }],
  ['never heard of it', [giftMap], { isPending: true, growls: 1, successes: 0 }],
])('without an answer the site is asked, which %s', async (_name, gifts, result) => {
  jest.mocked(transport).mockReset();
  jest.mocked(transport).mockImplementation(async ({ url }) => {
    if (url.includes('/accept/')) throw new HttpError('No answer');
    return payload({ gifts });
  });
  askAboutGift.fill(async () => 'accept');
  await respondToGift(pendGift());
  expect({
    isPending: isPending(),
    growls: growls.length,
    successes: successes.length,
  }).toEqual(result);
});

// The site refuses, by its payload or with a 404, yet no longer lists the gift. Accepting then
// growls, because the product isn't found among the user's own. Rejecting stays silent, as the
// gift is gone either way.
test.each<[GiftAnswer, status: number, growls: number]>([
  ['accept', 200, 1],
  ['accept', 404, 1],
  ['reject', 404, 0],
])(
  'a gift that was taken elsewhere is no question any more: %s, %i',
  async (answer, status, told) => {
    const gift = pendGift();
    jest.mocked(transport).mockReset();
    // Only the answer to the gift gets the status under test. Reading the list must succeed, or it
    // couldn't show that the gift is gone.
    jest.mocked(transport).mockImplementation(async ({ url }) => ({
      ...payload({ success: false, gifts: [] }),
      status: /accept|decline/.test(url) ? status : 200,
    }));
    askAboutGift.fill(async () => answer);
    await respondToGift(gift);
    // `waitsForAnswer` is false only when `canAccept` was cleared and the list no longer holds the
    // gift, so this checks both halves of the removal.
    expect([growls.length, waitsForAnswer(gift), isPending()]).toEqual([told, false, false]);
  },
);

test('a gift that is opened twice is asked about and taken once', async () => {
  const gift = pendGift();
  const ask = jest.fn(async (): Promise<GiftAnswer> => 'accept');
  askAboutGift.fill(ask);
  jest.mocked(transport).mockReset();
  jest.mocked(transport).mockResolvedValue(payload({ success: true, product: dusk }));
  // The first call puts id 5 in `inHand` before its first await, so the second returns at once,
  // although neither has finished.
  await Promise.all([respondToGift(gift), respondToGift(gift)]);
  expect(ask).toHaveBeenCalledTimes(1);
  expect(asked()).toEqual(['/accept/5']);
});
