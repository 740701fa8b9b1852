import { setErrorGrowl } from '@/core/errors';
import { registerService } from '@/core/services';
import { Collectible, InventoryShopGiftModel, ModelService } from '@/models';
import { transport } from '@/platform/transport';
import { AccountService } from '../account/AccountService';
import { showNewItem } from './acquiredProducts';
import { askAboutGift, type GiftAnswer, respondToGift } from './gifts';

const dusk = { id: 3, name: 'Dusk', media_item: { id: 7 } };

interface Answer {
  success: boolean;
  product?: object;
}

let growls: string[];
let shown: string[];

beforeEach(() => {
  registerService(new ModelService());
  registerService(new AccountService());
  growls = [];
  shown = [];
  setErrorGrowl((text) => growls.push(text));
  showNewItem.fill(async (item) => void shown.push(item.peek().name ?? ''));
});

async function respond(answer: GiftAnswer | null, reply: Answer, product: object = dusk) {
  const gift = InventoryShopGiftModel.register({ id: 5, product_type: 'Background', product });
  const item = Collectible.register({ id: 'Background:3', type: 'Background' });
  const { pendingGifts } = AccountService.instance;
  pendingGifts.set([{ gift, product: gift.value.product as never }]);
  jest.mocked(transport).mockReset();
  jest.mocked(transport).mockResolvedValue({
    status: 200,
    headers: { 'content-type': ['application/json'] },
    text: JSON.stringify({ payload: reply }),
  });
  askAboutGift.fill(async () => answer);

  await respondToGift(gift);

  return {
    asked: jest.mocked(transport).mock.calls.map(([{ url }]) => url.replace(/.*gift/, '')),
    isPending: pendingGifts.value.length === 1,
    isUnlocked: item.value.isUnlocked,
    shown,
    growls: growls.length,
  };
}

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
    { success: false, product: dusk },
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
    { success: false },
    { isPending: true, growls: 1 },
  ],
  ['left alone', null, { success: true }, { asked: [], isPending: true, growls: 0 }],
])('a gift that is %s', async (_name, answer, reply, result) => {
  const said = jest.spyOn(console, 'error').mockImplementation(() => {});
  expect(await respond(answer, reply)).toMatchObject(result);
  expect(said).toHaveBeenCalledTimes(reply.success ? 0 : 1);
});

test('a gift of something unknown asks nobody', async () => {
  const result = await respond('accept', { success: true }, {});
  expect(result).toMatchObject({ asked: [], isPending: true });
  expect(growls).toEqual(['Uh oh, something went wrong. Please try again later.']);
});
