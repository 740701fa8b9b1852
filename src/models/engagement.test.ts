/*
 * Checks how the models around stickers, quests, collections, the shop, support and linked
 * accounts read payloads, with an eye to incomplete, broken or unknown values. Payloads go in
 * through the register methods, and the tests look at the resulting records and, in some cases, at
 * the messages logged on the way. Each test starts with a new model service and an empty log, as
 * the same ids come back with other contents from test to test.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { attachLogPrinter, type LogRecord } from '@/core/logger';
import { registerService } from '@/core/services';
import {
  AcquisitionModel,
  AvatarFrameModel,
  BackgroundModel,
  Collectible,
  EmberlitPost,
  InventoryShopGiftModel,
  InventoryShopProductSaleModel,
  InventoryShopSectionItemListModel,
  LinkedAccountModel,
  ModelService,
  QuestModel,
  QuestRewardModel,
  StickerModel,
  StickerPackModel,
  StickerPlacementModel,
  SupporterActionModel,
} from '@/models';
import { chargeRewardSources, packOpenSources } from './collectible';
import { CurrencyType } from './currency';
import { QuestRewardType } from './quest';
import { ShopProductType } from './shop';
import { resolveShopProductDisplay } from './shopProduct';

const ada = { id: 1, username: 'ada' };
const media = { id: 7, mediaserver_url: 'https://m.quorvel.test/dusk.png' };
const dusk = { id: 3, name: 'Dusk', media_item: media };

let log: LogRecord[];
/**
 * Reads the variable anew on each call, since beforeEach puts a new array in it.
 */
const logged = () => log.map(({ message }) => message);

beforeEach(() => {
  registerService(new ModelService());
  log = [];
  attachLogPrinter((record) => log.push(record));
});

// Detaches the printer, so nothing is pushed into the log of a finished test.
afterEach(() => attachLogPrinter(null));

describe('stickers', () => {
  // One bad entry costs the whole map: with a good "12" beside a key "x" that is no number, the
  // list is empty and one error is logged. Empty text and null are simply no counts and log
  // nothing.
  test.each<[string, string | null, number[], string[]]>([
    ['none', '', [], []],
    ['null', null, [], []],
    ['good ones', '{"12":{"img":"u","num":3,"cnum":1}}', [12], []],
    [
      'one without a number',
      '{"12":{"img":"u","num":3,"cnum":1},"x":{"img":"u","num":3,"cnum":1}}',
      [],
      ['Error parsing counts from data.'],
    ],
    ['one incomplete', '{"12":{"img":"u"}}', [], ['Error parsing counts from data.']],
  ])('counts on a post: %s', (_name, sticker_counts, ids, messages) => {
    const post = EmberlitPost.register({ id: 1, user: ada, communities: [], sticker_counts });
    expect(post.value.stickerCounts.value.map(({ value }) => value.stickerId)).toEqual(ids);
    expect(logged()).toEqual(messages);
  });

  // An id in digits is read as a number, so '42' gives 42. Anything unusable still gives an
  // object, with null as its hostUserId.
  test.each<[unknown, number | null]>([
    [{ host_user_id: 42 }, 42],
    [{ host_user_id: '42' }, 42],
    [{ host_user_id: 'ada' }, null],
    ['ada', null],
    [null, null],
  ])('a placement on %j', (target_data, hostUserId) => {
    const placement = StickerPlacementModel.register({ id: 1, sticker: { id: 2 }, target_data });
    expect(placement.value.targetData).toEqual({ hostUserId });
  });
});

describe('quests', () => {
  // The 5 is no objective, and reading stops there, so "Look down" is lost although it is well
  // formed. Rewards are not cut short: type 10 has no name of its own and becomes custom.
  test('objectives end where one is broken, and rewards of a new kind are still rewards', () => {
    const quest = QuestModel.register({
      id: 1,
      avatar: media,
      header: media,
      objectives: [{ title: 'Look up' }, 5, { title: 'Look down' }],
      rewards: [
        { id: 1, type: 6 },
        { id: 2, type: 10 },
      ],
    }).value;

    expect(quest.objectives.value.map(({ value }) => value.title)).toEqual(['Look up']);
    expect(quest.rewards.value.map(({ value }) => value.type)).toEqual([
      QuestRewardType.userCharge,
      QuestRewardType.custom,
    ]);
    // A quest can't do without its avatar, and the error names the missing field. A reward without
    // a type, in contrast, is taken in as custom.
    expect(() => QuestModel.register({ id: 2, header: media })).toThrow('avatar');
    expect(QuestRewardModel.register({ id: 3 }).value.type).toBe(QuestRewardType.custom);
  });
});

describe('the collection', () => {
  const acquisition = { sticker_pack_id: 4, sticker_pack_is_premium: true };

  test('tells the packs that an item comes out of, when enough is known', () => {
    // Entry b lacks this flag, so it is no known source. Entry c has the owner but no
    // owner_user_id and is passed over, while d has both and counts. The method of e belongs to
    // neither list.
    const whole = { ...acquisition, sticker_pack_is_charge_reward: false };
    const list = AcquisitionModel.registerList([
      { id: 'a', method: 'pack-open', ...whole },
      { id: 'b', method: 'pack-open', ...acquisition },
      { id: 'c', method: 'charge-reward', ...whole, owner_user: ada },
      { id: 'd', method: 'charge-reward', ...whole, owner_user_id: 1, owner_user: ada },
      { id: 'e', method: 'found-on-the-street', ...whole },
    ]).value;

    expect(packOpenSources(list)).toEqual([{ packId: 4 }]);
    // Matches the record inside the owner's ref by way of the ref's held member.
    expect(chargeRewardSources(list)).toMatchObject([{ packId: 4, ownerUser: { held: ada } }]);
  });

  // A collectible's id joins type and number, so sticker 5 belongs to "Sticker:5". The second call
  // finds it unlocked already and must not call the listener again; sticker 6 concerns another
  // item.
  test('an item that someone came by is unlocked there, once', () => {
    const item = Collectible.register({ id: 'Sticker:5', type: 'Sticker' });
    const heard = jest.fn();
    item.addListener(heard);

    Collectible.markUnlocked(StickerModel.register({ id: 5 }).value);
    Collectible.markUnlocked(StickerModel.register({ id: 5 }).value);
    Collectible.markUnlocked(StickerModel.register({ id: 6 }).value);

    expect(item.value.isUnlocked).toBe(true);
    expect(heard).toHaveBeenCalledTimes(1);
  });
});

describe('the shop', () => {
  const sale = { id: 1, product_type: 'Background', product: dusk };

  test('the last price in a known currency counts', () => {
    // Each text becomes one pricing with its index as the id. Both coin prices share a key, so 80
    // replaces 100, and EUR is left out because CurrencyType doesn't have it.
    const pricings = ['$COIN 100', '$COIN 80', 'EUR 5'].map((price, id) => {
      const [currency_identifier, amount] = price.split(' ');
      return { id, currency_identifier, price: Number(amount) };
    });
    const { pricesByCurrency } = InventoryShopProductSaleModel.register({
      ...sale,
      pricings,
    }).value;
    expect([...pricesByCurrency]).toEqual([[CurrencyType.coins, 80]]);
  });

  test('the product of an offer or a gift never changes', () => {
    const gift = InventoryShopGiftModel.register({ ...sale, can_accept: false });
    // The second payload names product 4, yet the gift keeps product 3; only can_accept is taken
    // over.
    InventoryShopGiftModel.register({ id: 1, can_accept: true, product: { ...dusk, id: 4 } });
    expect(gift.value).toMatchObject({ canAccept: true, product: { held: { id: 3 } } });
  });

  // Both end in a null product, but only the unknown type is logged; an empty map is a normal way
  // to say that there is none.
  test.each<[string, JsonMap, string[]]>([
    ['an empty product', { product: {} }, []],
    ['a product of a new kind', { product_type: 'Hat' }, ['Encountered unsupported product type']],
  ])('%s is none', (_name, more, messages) => {
    const offer = InventoryShopProductSaleModel.register({ ...sale, ...more }).value;
    expect(offer.product.value).toBeNull();
    expect(logged()).toEqual(messages);
  });

  // Unfit members are dropped one by one, so the 5 after 'x' is kept; a value that is no list
  // gives an empty one.
  test.each<[unknown, number[]]>([
    [
      [3, 'x', 5, null],
      [3, 5],
    ],
    ['3', []],
    [null, []],
  ])('a section lists the sales %j', (sale_ids, ids) => {
    expect(InventoryShopSectionItemListModel.register({ id: 1, sale_ids }).value.saleIds).toEqual(
      ids,
    );
  });

  // The scale counts only for tiles. There a missing or negative one falls back to 2, while
  // without tiling even a scale of 3 is drawn at 1.
  test.each<[JsonMap, number]>([
    [{ scaling: 'tile' }, 2],
    [{ scaling: 'tile', scale: 3 }, 3],
    [{ scaling: 'tile', scale: -1 }, 2],
    [{ scale: 3 }, 1],
  ])('a background with %j is drawn at %d', (more, scale) => {
    expect(BackgroundModel.register({ ...dusk, ...more }).value.displayScale).toBe(scale);
  });

  test('a product is shown as far as it is known', () => {
    // All three share the id 3, so the kind has to tell them apart. The frame's scale of 0 is
    // shown as 1.2.
    BackgroundModel.register(dusk);
    AvatarFrameModel.register({ id: 3, image_url: 'leaves.png', scale: 0 });
    StickerPackModel.register({ id: 3, name: 'Owls' });
    const { background, avatarFrame, stickerPack } = ShopProductType;

    const shown = [background, avatarFrame, stickerPack].map((kind) =>
      resolveShopProductDisplay({ kind, id: 3 }),
    );

    expect(shown).toMatchObject([
      { imageUrl: media.mediaserver_url, name: 'Dusk', scale: null },
      { imageUrl: 'leaves.png', name: null, scale: 1.2 },
      { imageUrl: '', name: 'Owls', scale: null },
    ]);
    // An unregistered product gives null for its image, unlike the known pack without one above,
    // which gives empty text.
    expect(resolveShopProductDisplay({ kind: background, id: 4 })).toEqual({
      kind: background,
      id: 4,
      imageUrl: null,
      name: null,
      scale: null,
    });
  });
});

test('support goes to a post, or to nothing that the app can show', () => {
  const post = { id: 5, user: ada, communities: [] };
  const action = SupporterActionModel.register({
    id: 1,
    user: ada,
    resource_type: 'Emberlit_Post',
    resource: post,
  });
  expect(action.value.resource.value).toBeInstanceOf(EmberlitPost);

  // A payload without a resource empties the one held, while the resourceType that it doesn't
  // mention stays.
  SupporterActionModel.register({ id: 1, type: 'tip' });
  expect(action.value).toMatchObject({ type: 'tip', resourceType: 'Emberlit_Post' });
  expect(action.value.resource.value).toBeNull();

  const other = { id: 2, user: ada, resource_type: 'Emberlit_Post', resource: 'gone' };
  expect(SupporterActionModel.register(other).value.resource.value).toBeNull();
});

// Only a blog that is there but incomplete is logged as an error; empty text and a map without
// selectedBlog mean that none was chosen.
test.each<[string, unknown, string[]]>([
  [
    '{"selectedBlog":{"name":"o","title":"Owls","url":"https://o.test"}}',
    { title: 'Owls', url: 'https://o.test' },
    [],
  ],
  ['{"selectedBlog":{"title":"Owls"}}', null, ['Error parsing tumblr data.']],
  ['{}', null, []],
  ['', null, []],
])('the blog in %s', (extra_data, blog, messages) => {
  const account = LinkedAccountModel.register({ id: 1, provider: 'tumblr', extra_data });
  expect(account.value.tumblrBlog).toEqual(blog);
  expect(logged()).toEqual(messages);
});
