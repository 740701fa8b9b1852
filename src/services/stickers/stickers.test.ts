/*
 * Tests sticker lists, charge, pack opening, placing, summaries and supporter paging with a site
 * whose answers the tests hold in their own hands. Before each test the services are registered
 * anew, with a grid that passes its listeners out as `charge` and `hear`, so that a test can send
 * messages by hand. A test that needs the site calls `holdAnswers`, starts the work without
 * awaiting it, answers the requests by a part of their address, and then awaits the work. Awaiting
 * it earlier would hang, since no request ends before it is answered.
 */
import { drawErrorGrowl } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { PagedList } from '@/core/paging/PagedList';
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { siteAnswer } from '@/core/testing';
import { EmberlitPost, ModelService, StickerPlacementModel, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { transport } from '@/platform/transport';
import { GridService } from '@/realtime/grid/service';
import { AccountService } from '../account/AccountService';
import { openPack } from './openPack';
import { allStickers, buildPlaceableLists, readStickers } from './placeableStickers';
import { placeSticker, wasStickerPlaced } from './placeSticker';
import { StickerService } from './StickerService';
import { type Stickerable, StickerTargetController } from './StickerTargetController';
import { stickerSummary } from './stickerSummary';
import { supportersOf } from './supportersOf';

/**
 * What the site says to one request; 'no answer' makes the request reject, as without a
 * connection.
 */
type Answer = JsonMap | 'no answer';

let service: StickerService;
let growls: string[];
/**
 * Both are set once something subscribes to the fake grid, and replaced at the next subscription.
 */
let charge: (charge: JsonMap) => void;
let hear: (event: string) => void;

beforeEach(() => {
  growls = [];
  drawErrorGrowl.fill((text) => growls.push(text));
  registerService(new ModelService());
  registerService(new AccountService());
  // Has the prototype of the real service, but its constructor never runs; the members set below
  // hide those of the prototype.
  const grid = Object.create(GridService.prototype) as GridService;
  grid.init = () => {};
  grid.onBootstrap = (listener) => {
    charge = (charge) => listener({ charge } as never);
    return () => {};
  };
  grid.onNotificationEvent = (event, listener) => {
    // Another event than the one subscribed to is dropped, so a misspelt name in a test does
    // nothing.
    hear = (heard) => heard === event && listener({ sticker_img_urls: ['frog.png'] });
    return () => {};
  };
  registerService(grid);
  service = registerService(new StickerService());
});

/** Holds the site's answers back until the test gives them. */
function holdAnswers() {
  // Requests without an answer yet, the oldest first.
  const waiting: { url: string; answer: (with_: Answer) => void }[] = [];
  jest.mocked(transport).mockReset();
  jest.mocked(transport).mockImplementation(
    ({ url }) =>
      new Promise((resolve, reject) => {
        const answer = (given: Answer) =>
          given === 'no answer' ? reject(new Error('offline')) : resolve(siteAnswer(given));
        waiting.push({ url, answer });
      }),
  );
  // Settles first, since the code under test may take a few steps before it sends its request, and
  // again afterwards, so that what follows from the answer has happened when the test goes on.
  // Takes the oldest request that fits: two calls with the same part answer two requests in turn.
  return async (part: string, given: Answer) => {
    await settle();
    const index = waiting.findIndex(({ url }) => url.includes(part));
    // A test can also expect this error, to show that no request was made.
    if (index < 0) throw new Error(`Nobody asked for ${part}.`);
    waiting.splice(index, 1)[0]?.answer(given);
    await settle();
  };
}

async function settle() {
  // Lets chains of promises run on, up to 50 steps; timers don't get a turn here.
  for (let i = 0; i < 50; i++) await Promise.resolve();
}

const sticker = (id: number, parts: JsonMap = {}) => ({
  id,
  name: `s${id}`,
  img_url: '',
  ...parts,
});

/**
 * The backpack as the site sends it, from counts by sticker id: `owned({ 1: 3 }, [7])` holds
 * sticker 1 three times and pack 7. The keys of an object are texts, so they are turned back into
 * numbers.
 */
const owned = (counts: Record<number, number>, packs: number[] = []): JsonMap => ({
  ownedPacks: packs.map((id) => ({ id, sticker_pack: { id, name: `p${id}` } })),
  ownedStickers: {
    stickerCounts: Object.entries(counts).map(([id, count]) => ({
      sticker_id: Number(id),
      img_url: '',
      count,
      charged_count: 0,
    })),
    stickers: Object.keys(counts).map((id) => sticker(Number(id))),
  },
});

const inBackpack = () => ({
  packs: service.userPacks.peek().map((pack) => pack.peek().id),
  stickers: Object.fromEntries(
    allStickers(service.stickers.peek()).map(({ sticker, count }) => [sticker.peek().id, count]),
  ),
});

test('stickers stand with their creator or event, the rarest first and those without mastery last', () => {
  const creator = { id: 9, username: 'ada', is_creator: true };
  const stickers = [
    sticker(1, { rarity: 1 }),
    sticker(2, { rarity: 3 }),
    sticker(3, { rarity: 2, is_event: true }),
    sticker(4, { is_event: true, owner_user: creator }),
    sticker(5, { owner_user: { id: 10, username: 'bo' } }),
    sticker(6, { rarity: 3 }),
  ];
  const count = (sticker_id: number, count: number) => ({
    sticker_id,
    img_url: '',
    count,
    charged_count: 0,
  });
  // Sticker 6 has a count of 0, though it is as rare as sticker 2.
  const counts = [6, 1, 2, 3, 4, 5].map((id) => count(id, id === 6 ? 0 : 1));
  const used = [sticker(7), sticker(8, { mastery: 2 }), sticker(9, { mastery: 50 })];

  // Number 99 has a count but no sticker of that id, and turns up in no list.
  const lists = buildPlaceableLists(readStickers([...counts, count(99, 1)], stickers, used));

  const ids = (list: readonly { sticker: { peek(): { id: number } } }[]) =>
    list.map(({ sticker }) => sticker.peek().id);
  expect(ids(lists.eventStickers)).toEqual([3]);
  // Sticker 4 is of an event as well, but its creator decides. The owner of sticker 5 is no
  // creator, so it stays among the general ones.
  expect(lists.creatorStickers.map(({ stickers }) => ids(stickers))).toEqual([[4]]);
  // Those in hand come first, by rarity: 2 (3), 1 (1), 5 (none). Then those with none left, by
  // mastery: 9 (50), 8 (2), and 6 and 7 without any.
  expect(ids(lists.generalStickers)).toEqual([2, 1, 5, 9, 8, 6, 7]);
});

test('charge comes in parts, and only a full one allows for charged stickers', () => {
  charge({ charge: 3, max: 5, costs: { sticker: 4 } });
  expect(service.canPlaceCharged).toBe(false);
  // Leaves out the maximum and the cost of a sticker: the 5 and the 4 from the first message must
  // still hold.
  charge({ charge: 5, costs: {} });
  expect([service.canPlaceCharged, service.chargeCost.peek()]).toEqual([true, 4]);
});

test('a read from before a pack was opened neither brings it back nor counts its stickers twice', async () => {
  const answer = holdAnswers();
  const first = service.loadOwned();
  await answer('/mobile/sticker', owned({ 1: 1 }, [7, 8]));
  await first;

  const read = service.loadOwned();
  // The read has to be on its way before the pack is opened, or its answer wouldn't be outdated.
  await settle();
  const opening = openPack(7);
  await answer('open-pack/7', { stickers: [sticker(1), sticker(2), sticker(1)] });
  expect((await opening)?.length).toBe(3);
  await answer('/mobile/sticker', owned({ 1: 1 }, [7, 8]));
  // The outdated answer still lists pack 7 and one sticker. The pack stays away, and its stickers
  // count on top: 1 + 2 = 3 of the first, and 1 of the second.
  expect(inBackpack()).toEqual({ packs: [8], stickers: { 1: 3, 2: 1 } });
  // An outdated read is asked again, and `read` ends with this second answer.
  await answer('/mobile/sticker', owned({ 1: 3, 2: 1 }, [8]));
  await read;
  expect(inBackpack()).toEqual({ packs: [8], stickers: { 1: 3, 2: 1 } });
});

test('a sticker used up on a page above stays in the backpack', async () => {
  const answer = holdAnswers();
  const first = service.loadOwned();
  await answer('/mobile/sticker', owned({ 1: 1, 2: 3 }));
  await first;
  const placeable = service.fetchPlaceable('Emberlit_Post', 5);
  await answer('/web/stickers/placeable', owned({ 2: 2 }).ownedStickers as JsonMap);
  await placeable;
  // Sticker 1 is missing from the answer, so its count becomes null instead of the sticker going
  // away.
  expect(inBackpack().stickers).toEqual({ 1: null, 2: 2 });
});

test('a sticker that was won elsewhere comes to those that are looked at', async () => {
  const answer = holdAnswers();
  // Nothing has been loaded yet, so the event asks for nothing. After the first load, the same
  // event leads to a new read.
  hear('sticker-unlock');
  await expect(answer('/mobile/sticker', owned({}))).rejects.toThrow('Nobody asked');
  const first = service.loadOwned();
  await answer('/mobile/sticker', owned({ 1: 1 }));
  await first;

  hear('sticker-unlock');
  await answer('/mobile/sticker', owned({ 1: 1, 2: 1 }));
  expect(inBackpack().stickers).toEqual({ 1: 1, 2: 1 });
});

const isOpened = { success: false, reason: 'already-opened' };

// In each row: the reply to opening, the backpack read after it, the ids won, and the errors
// shown. What was won is the difference between the backpacks: from one of sticker 1 to three, and
// one of sticker 2, gives [1, 1, 2].
test.each([
  ['the site had opened it', 'no answer' as const, owned({ 1: 3, 2: 1 }, []), [1, 1, 2], []],
  ['a browser had asked twice', isOpened, owned({ 1: 3, 2: 1 }, []), [1, 1, 2], []],
  [
    'it was empty already',
    isOpened,
    owned({ 1: 1 }, []),
    null,
    ["You've already opened this pack."],
  ],
  [
    'nothing had happened',
    'no answer' as const,
    owned({ 1: 1 }, [7]),
    null,
    ['Something went wrong opening this pack. Try again later.'],
  ],
])(
  'without a good answer the backpack tells what came of a pack: %s',
  async (_, reply, now, won, told) => {
    jest.spyOn(console, 'error').mockImplementation(() => {});
    const answer = holdAnswers();
    const first = service.loadOwned();
    await answer('/mobile/sticker', owned({ 1: 1 }, [7]));
    await first;

    const opening = openPack(7);
    await answer('open-pack/7', reply);
    await answer('/mobile/sticker', now);

    const ids = (await opening)?.map((sticker) => sticker.peek().id) ?? null;
    expect(ids).toEqual(won);
    expect(growls).toEqual(told);
  },
);

test.each([
  ['pack-expired', 'This pack has already expired.', []],
  ['tired', 'Something went wrong opening this pack. Try again later.', [7]],
])(
  'a pack refused as "%s" says why, and stays only where it can be tried again',
  async (reason, text, left) => {
    const answer = holdAnswers();
    const first = service.loadOwned();
    await answer('/mobile/sticker', owned({}, [7]));
    await first;

    const opening = openPack(7);
    await answer('open-pack/7', { success: false, reason });

    // The result is there without another read of the backpack, unlike after 'already-opened'.
    expect([await opening, growls, inBackpack().packs]).toEqual([null, [text], left]);
  },
);

test('a late answer does not bring back the stickers of a signed-out user', async () => {
  currentUserRef.set(User.register({ id: 1 }));
  const answer = holdAnswers();
  const reading = service.loadOwned();
  const opening = openPack(8);
  // Both requests must go out while the user is still signed in.
  await settle();
  currentUserRef.set(null);
  service.onSignedOut();
  await answer('open-pack/8', { stickers: [sticker(1)] });
  await answer('/mobile/sticker', owned({ 1: 1 }, [7]));
  // A second read is waiting by now, or this call would throw. Neither may fill the emptied
  // backpack.
  await answer('/mobile/sticker', owned({ 1: 1 }, [7]));
  await reading;
  expect(await opening).toBeNull();
  expect(inBackpack()).toEqual({ packs: [], stickers: {} });
});

test('a post counts the stickers on all of its pictures, whichever was looked at', () => {
  // The counts come as JSON text, keyed by sticker id.
  const counted = (counts: Record<number, number>) =>
    JSON.stringify(
      Object.fromEntries(
        Object.entries(counts).map(([id, num]) => [id, { img: '', num, cnum: 0 }]),
      ),
    );
  const post = EmberlitPost.register({
    id: 5,
    communities: [],
    user: { id: 9 },
    sticker_counts: counted({ 1: 1 }),
    media: [
      { id: 1, sticker_counts: counted({ 1: 2 }) },
      { id: 2, sticker_counts: counted({ 2: 4 }) },
    ],
  });
  const target = new StickerTargetController(post as Ref<Stickerable>);
  const [second] = post.peek().media.peek().slice(1);
  // Looks at the second picture; the sums must not narrow to it.
  if (second) target.partFor(second as Ref<Stickerable>);
  const { counts, total } = stickerSummary(target);
  // Sticker 1 has 1 on the post and 2 on the first picture, so 3; sticker 2 has 4 on the second
  // picture.
  expect(counts.map(({ stickerId, count }) => [stickerId, count])).toEqual([
    [2, 4],
    [1, 3],
  ]);
  expect(total).toBe(7);
});

// The number is how many of three equal placements the site lists afterwards. One was there
// before, so 1 means nothing new, 2 means one more, and 3 means two more, which shows an error as
// well.
test.each([
  ['never arrived', 1, false, 0],
  ['arrived', 2, true, 0],
  ['arrived twice', 3, true, 1],
])('beside one just like it, a sticker without an answer %s', async (_, lying, isThere, told) => {
  const answer = holdAnswers();
  const post = EmberlitPost.register({ id: 5, communities: [], user: { id: 9 } });
  const target = new StickerTargetController(post as Ref<Stickerable>);
  // Place, rotation and sticker are equal, so that only the id tells them apart.
  const alike = (id: number) => {
    return { id, position_x: 0.5, position_y: 0.5, rotation: 0.2, sticker: sticker(1) };
  };
  const all = [alike(11), alike(12), alike(13)];
  const loading = target.load();
  await answer('/stickers/fetch', { stickers: all.slice(0, 1) });
  await loading;

  const placement = new Ref(StickerPlacementModel.fromJson(alike(0)));
  const placing = placeSticker(target, placement);
  await answer('/stickers/place', 'no answer');
  await expect(placing).rejects.toThrow('offline');
  const looking = wasStickerPlaced(target, placement);
  await answer('/stickers/fetch', { stickers: all.slice(0, lying) });
  await answer('/stickers/placeable', {});
  expect([await looking, growls.length]).toEqual([isThere, told]);
});

test('supporters that came with a post are there at once; the site is asked for those after them', async () => {
  const answer = holdAnswers();
  const person = (id: number) => ({ id, username: `u${id}` });
  const post = EmberlitPost.register({ id: 4, user: person(1), communities: [] });
  const known = User.registerList([person(2), person(3)]).peek();
  const target = new StickerTargetController(post as Ref<Stickerable>);
  const list = new PagedList(supportersOf(target, known), { keyOf: (user) => user.peek().id });
  const ids = () => list.items.peek().map((user) => user.peek().id);
  // Ends without an answer from the site, as the known supporters make the first page.
  await list.refresh();
  expect(ids()).toEqual([2, 3]);

  const more = list.loadMore();
  // The offset is the number already held. Person 3 comes again and is dropped by its key; two
  // users are fewer than a page of 20, so nothing more is expected.
  await answer('/supporters/4?perPage=20&offset=2', { supporters: [person(3), person(5)] });
  await more;
  expect([ids(), list.hasMore.peek()]).toEqual([[2, 3, 5], false]);
});
