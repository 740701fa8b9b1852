/*
 * Goes through what a user is told about getting a product, and which creator is named with it.
 * Each row of the table gives the ways to acquire the product, its sale, or neither, and the
 * expected text and creator id. One test body builds the product details from that and asks for
 * the hint as user 7.
 */
import type { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import {
  AcquisitionModel,
  BackgroundModel,
  InventoryShopProductSaleModel,
  ModelService,
} from '@/models';
import type { ShopProduct } from '@/models/shopProduct';
import { obtainHint } from './ProductOffer';

const ME = 7;
const OTHER = 8;

beforeEach(() => {
  registerService(new ModelService());
});

/**
 * With null, both owner fields are left out, which is how the table describes a reward that too
 * little is told of.
 */
const reward = (owner: number | null) => ({
  id: 'reward',
  method: 'charge-reward',
  sticker_pack_id: 1,
  sticker_pack_is_premium: false,
  sticker_pack_is_charge_reward: true,
  ...(owner !== null && { owner_user_id: owner, owner_user: { id: owner, username: `u${owner}` } }),
});

/**
 * The hint depends only on whether there is a price, not on the amount.
 */
const price = { id: 1, currency_identifier: '$COIN', price: 5 };

// A sale is looked at before any acquisition, and ownership before prices, so the owned product
// gets its own text although it has a price. Creator ids are expected only in the rows where a
// reward has an owner.
test.each<[string, { ways?: object[]; sale?: object }, string, number | null]>([
  ['nothing leads to it', {}, 'This is currently unobtainable', null],
  [
    'too little is told of the reward that it is',
    { ways: [reward(null)] },
    'This is currently unobtainable',
    null,
  ],
  [
    'a creator gives it for charged stickers',
    { ways: [reward(OTHER)] },
    "You can obtain this by placing a charged sticker on this creator's content",
    OTHER,
  ],
  [
    'the user is that creator',
    { ways: [reward(ME)] },
    'Other users will get this when they place a charged sticker on your content',
    ME,
  ],
  ['it is for sale', { sale: { pricings: [price] } }, 'Get this item', null],
  ['it is for sale without a price', { sale: {} }, 'This is not available for purchase', null],
  [
    'the user has it',
    { sale: { pricings: [price], is_product_owned: true } },
    'You already own this',
    null,
  ],
])('what is said of a product when %s', (_, { ways = [], sale }, text, creatorId) => {
  // The same data serves as the product itself and as the product inside the sale.
  const dusk = { id: 3, name: 'Dusk', media_item: { id: 7 } };
  const hint = obtainHint(
    {
      product: BackgroundModel.register(dusk) as Ref<ShopProduct>,
      acquisitions: AcquisitionModel.registerList(ways).peek(),
      sale: sale
        ? InventoryShopProductSaleModel.register({
            id: 1,
            product_type: 'Background',
            product: dusk,
            ...sale,
          })
        : null,
      contents: [],
      owner: null,
    },
    ME,
  );
  // A hint without a creator is compared as null, since sale and unobtainable hints leave that
  // field out.
  expect([hint.text, hint.creator?.peek().id ?? null]).toEqual([text, creatorId]);
});
