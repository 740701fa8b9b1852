/*
 * Runs `KeyClaim` against prepared site answers, first for loading a key and then for claiming it.
 * The claim tests cover clear answers, lost ones and refusals, where the result depends on what a
 * second question to the site brings. Each test starts with a new `ModelService`, so products
 * registered by one don't reach the next.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { answerAlways, answerPaths } from '@/core/testing';
import { ModelService } from '@/models';
import { GridService } from '@/realtime/grid/service';
import { AccountService } from '../account/AccountService';
import { KeyClaim, KeyClaimStatus } from './KeyClaim';

const media = { id: 7, mediaserver_url: 'https://m.quorvel.test/dusk.png' };
const dusk = { id: 3, name: 'Dusk', media_item: media };

beforeEach(() => {
  registerService(new ModelService());
});

describe('a key', () => {
  const { unclaimed, claimed, invalidKey, failed } = KeyClaimStatus;

  // The last column is the id of the product itself: the user's sticker pack has id 9, but the
  // pack inside it has 4. No model fits a 'Hat': with an id the key stays unclaimed and gives no
  // item, without one it counts as invalid.
  test.each<[string, JsonMap | null, KeyClaimStatus | null, itemId: number | null]>([
    [
      'a background',
      { keyClaimStatus: 'unclaimed', keyItemType: 'Background', keyItem: dusk },
      unclaimed,
      3,
    ],
    [
      "a user's sticker pack",
      {
        keyClaimStatus: 'unclaimed',
        keyItemType: 'User_StickerPack',
        keyItem: { id: 9, sticker_pack: { id: 4 } },
      },
      unclaimed,
      4,
    ],
    [
      'something new',
      { keyClaimStatus: 'unclaimed', keyItemType: 'Hat', keyItem: { id: 1 } },
      unclaimed,
      null,
    ],
    ['nothing', { keyClaimStatus: 'unclaimed', keyItemType: 'Hat' }, invalidKey, null],
    [
      'what was claimed',
      { keyClaimStatus: 'claimed', keyItemType: 'Background', keyItem: dusk },
      claimed,
      null,
    ],
    ['an unknown state', { keyClaimStatus: 'expired' }, failed, null],
    ['no state', {}, failed, null],
    ['no answer', null, null, null],
  ])('gives %s', async (_name, payload, status, itemId) => {
    answerAlways(payload);
    const claim = new KeyClaim('OWL-1');
    await claim.load();

    expect(claim.status.value).toBe(status);
    expect(claim.item.value?.value?.id ?? null).toBe(itemId);
    expect(claim.isLoading.value).toBe(false);
  });
});

/**
 * `Object.create` gives a grid service whose constructor never ran, and the two empty methods hide
 * those of the prototype.
 */
function signIn() {
  registerService(new AccountService());
  const grid = Object.create(GridService.prototype) as GridService;
  registerService(Object.assign(grid, { init() {}, onBootstrap() {} }));
}

// A null reply makes `KeyClaim` ask for the key's state. 'claimed' then counts as success, with an
// empty type name because that answer has no `item_type`; 'unclaimed' ends in null, and the key
// stays free for another try.
test.each<[string, JsonMap | null, JsonMap, typeName: string | null, KeyClaimStatus]>([
  [
    'is the user’s own',
    { claim_result: 'claimed', item_type: 'Background', item: dusk },
    {},
    'Background',
    KeyClaimStatus.unclaimed,
  ],
  [
    'was taken by somebody else',
    { claim_result: 'cannot-claim' },
    {},
    null,
    KeyClaimStatus.cannotClaim,
  ],
  [
    'was claimed without an answer',
    null,
    { keyClaimStatus: 'claimed' },
    '',
    KeyClaimStatus.unclaimed,
  ],
  ['can be tried again', null, { keyClaimStatus: 'unclaimed' }, null, KeyClaimStatus.unclaimed],
])('a key that %s', async (_name, reply, after, typeName, status) => {
  signIn();
  const claim = new KeyClaim('OWL-1');
  // `claim()` does nothing unless the status is unclaimed, and `load()`, which would set it, isn't
  // called here.
  claim.status.set(KeyClaimStatus.unclaimed);
  const answers = { '/web/inventory/claim/': reply, '/mobile/inventory-claim': after };
  const asked = answerPaths(answers);
  // The first call sets `isClaiming` before it waits for anything, so the second gets null at
  // once.
  const [item, second] = await Promise.all([claim.claim(), claim.claim()]);
  expect([item?.typeName ?? null, second]).toEqual([typeName, null]);
  expect(claim.status.value).toBe(status);
  // '/mobile/inventory-claim' doesn't contain '/claim/', so asking for the key's state isn't
  // counted.
  expect(asked.filter((path) => path.includes('/claim/'))).toHaveLength(1);
});

test.each([
  ['is the user’s own all the same', false, ''],
  ['gives nobody a second one', true, null],
])('a refused key %s', async (_name, hadIt, typeName) => {
  signIn();
  const sale = { id: 9, product_type: 'Background', product: dusk, is_product_owned: hadIt };
  answerPaths({
    '/mobile/inventory-claim': {
      keyClaimStatus: 'unclaimed',
      keyItemType: 'Background',
      keyItem: dusk,
    },
    '/mobile/shop-product/': { acquisitionMethods: [{ id: 'a', method: 'shop-purchase', sale }] },
    '/web/inventory/claim/': { claim_result: 'cannot-claim' },
  });
  const claim = new KeyClaim('OWL-1');
  await claim.load();
  // `load()` doesn't wait for its question whether the user owns the product. That has to be
  // answered before `sale` changes below, or the first row would look owned from the start.
  await new Promise((resolve) => setTimeout(resolve));
  // The key was taken, and its answer got lost. The browser asks again.
  sale.is_product_owned = true;
  expect((await claim.claim())?.typeName ?? null).toBe(typeName);
});
