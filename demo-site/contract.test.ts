/** @jest-environment node */
import type { JsonMap } from '@/core/jsonTypes';
import { attachLogPrinter, type LogRecord } from '@/core/logger';
import { registerService } from '@/core/services';
import {
  ChatMessageModel,
  ChatRoomModel,
  Collaborator,
  Collectible,
  Comment,
  Community,
  CommunityActivityItemModel,
  CommunityChannel,
  EmberlitPost,
  EventItemModel,
  Game,
  InventoryShopGiftModel,
  InventoryShopProductSaleModel,
  LinkedAccountModel,
  ModelService,
  NotificationModel,
  QuestModel,
  Realm,
  RealmCommunity,
  StickerCountModel,
  StickerModel,
  StickerPlacementModel,
  SupporterActionModel,
  ThemePreset,
  TrophyGame,
  User,
  UserAvatarFrame,
  UserFriendship,
  UserGameTrophy,
  UserSiteTrophy,
  UserStickerPack,
  YoutubeChannel,
} from '@/models';
import { notificationTypes } from '@/models/notification/notificationTypes';
import { mergedRewards } from '@/services/quests/questRewards';
import { startSite } from './testClient.ts';
import { chatMessageJson, chatRoomJson } from './world/chat.ts';

/**
 * Requests that answer with a list: the path, the body, the list's key, and the record that its
 * entries are read as. ":post" stands for a post with comments and stickers.
 */
const lists: [path: string, body: unknown, key: string, record: Listed][] = [
  ['/web/posts/for-you', { perPage: 50 }, 'items', EventItemModel],
  ['/web/posts/fetch/user/1?tab=draft', {}, 'items', EventItemModel],
  ['/mobile/galaxy', { _fields: { creatorPosts: true } }, 'creatorPosts', EmberlitPost],
  ['/mobile/galaxy', { _fields: { realms: { perPage: 24 } } }, 'realms', Realm],
  ['/mobile/realm/pixel-art', { _fields: { communities: true } }, 'communities', RealmCommunity],
  ['/mobile/search', { q: 'o', _fields: { games: { pos: 1 } } }, 'games', Game],
  ['/mobile/search', { q: 'o', _fields: { users: { pos: 1 } } }, 'users', User],
  ['/web/dash/shell', undefined, 'communities', Community],
  ['/mobile/community/204', { _fields: { channels: true } }, 'channels', CommunityChannel],
  ['/comments/Emberlit_Post/:post/hot', undefined, 'comments', Comment],
  ['/web/dash/activity/notifications', { perPage: 60 }, 'items', NotificationModel],
  ['/mobile/friend', { _fields: { requests: { perPage: 24 } } }, 'requests', UserFriendship],
  ['/mobile/collaborator', { _fields: { invites: true } }, 'invites', Collaborator],
  ['/mobile/user/1', { _fields: { siteTrophies: true } }, 'siteTrophies', UserSiteTrophy],
  ['/mobile/user/1', { _fields: { gameTrophies: true } }, 'gameTrophies', UserGameTrophy],
  ['/mobile/user/3', { _fields: { linkedAccounts: true } }, 'linkedAccounts', LinkedAccountModel],
  ['/mobile/user/3', { _fields: { youtubeChannels: true } }, 'youtubeChannels', YoutubeChannel],
  ['/mobile/quest', { _fields: { quests: true } }, 'quests', QuestModel],
  ['/mobile/sticker', { _fields: { ownedPacks: true } }, 'ownedPacks', UserStickerPack],
  ['/web/stickers/placeable/Emberlit_Post/:post', undefined, 'stickers', StickerModel],
  ['/web/stickers/fetch/Emberlit_Post/:post', undefined, 'stickers', StickerPlacementModel],
  ['/web/inventory/shop/sales', undefined, 'sales', InventoryShopProductSaleModel],
  ['/web/inventory/gift/received', undefined, 'gifts', InventoryShopGiftModel],
  ['/web/dash/profile/save', undefined, 'userAvatarFrames', UserAvatarFrame],
];

/**
 * What the table asks of a model class: to take a raw list and give back something whose `value`
 * holds the records. It lets unlike models share one test.
 */
interface Listed {
  registerList(value: unknown): { value: unknown[] };
}

/**
 * Shared by all tests, and signed in as `demo` from the start, so a test that changes the account
 * or the names has to put them back.
 */
let site: Awaited<ReturnType<typeof startSite>>;
/**
 * Filled by the log printer with warnings and severe records. The tests that look at it empty it
 * first, so that each answers only for what was logged while it ran.
 */
const complaints: LogRecord[] = [];

beforeAll(async () => {
  registerService(new ModelService());
  site = await startSite();
  await site.signIn('demo');
  attachLogPrinter((record) => {
    if (record.level === 'WARNING' || record.level === 'SEVERE') complaints.push(record);
  });
});

afterAll(() => site.close());

test.each(lists)('the app can read %s %j: %s', async (path, body, key, record) => {
  complaints.length = 0;
  // Picks one with more than three comments and at least one sticker, since the `:post` paths ask
  // for both kinds of list and an empty one would fail below. Paths without `:post` stay as they
  // are.
  const post = [...site.site.world.posts.values()].find(
    ({ comment_count, stickers }) => comment_count > 3 && stickers.size > 0,
  );
  const payload = await site.api(path.replace(':post', String(post?.id)), body);
  // An empty list would pass the two checks after this without a single entry having been read.
  expect(payload[key].length).toBeGreaterThan(0);
  expect(record.registerList(payload[key]).value).toHaveLength(payload[key].length);
  expect(complaints).toEqual([]);
});

test.each<[path: string, body: unknown, read: (payload: JsonMap) => unknown]>([
  [
    '/mobile/game/513',
    { _fields: { game: true } },
    ({ game }) => {
      const { velnaAge, velnaFantasyViolence } = Game.register(game).peek();
      return [velnaAge, velnaFantasyViolence];
    },
  ],
  [
    '/mobile/sticker',
    { _fields: { ownedStickers: true } },
    ({ ownedStickers }) =>
      StickerCountModel.listFromJson((ownedStickers as JsonMap).stickerCounts).map(
        (counted) => counted.peek().fieldValues,
      ),
  ],
  [
    '/mobile/quest',
    { _fields: { dailyQuests: true } },
    ({ dailyQuests }) =>
      QuestModel.registerList(dailyQuests)
        .peek()
        .map((quest) => [quest.peek().isDaily, mergedRewards(quest.peek())]),
  ],
  [
    '/web/theme-presets',
    undefined,
    ({ presets }) =>
      ThemePreset.registerList(presets)
        .peek()
        .map((preset) => preset.peek().fieldValues),
  ],
  [
    '/mobile/user/1',
    { _fields: { trophyGames: true } },
    ({ trophyGames }) =>
      TrophyGame.registerList(trophyGames)
        .peek()
        .map((game) => game.peek().fieldValues),
  ],
])('the app reads %s alike in both of the names that the site has', async (path, body, read) => {
  const answers: JsonMap[] = [];
  // Asks the same thing twice, first with the usual names and then with the second ones, so
  // `answers` holds them in that order.
  for (const second of [false, true]) {
    await site.send('/demo/names', { second });
    answers.push(await site.api(path, body));
  }
  // Back to the usual names before anything is compared, so that a failing comparison doesn't
  // leave the other names to the next tests.
  await site.send('/demo/names', { second: false });
  // `serverTime` is left out because it may differ between two requests: it alone would then make
  // the answers unlike, and the check that the names did change would show nothing.
  const [usual, other] = answers.map(({ serverTime, ...said }) => {
    // A new service for each answer, so that the second is read without the models that the first
    // one registered.
    registerService(new ModelService());
    return { said, held: read(said) };
  });
  // Without this, a path that ignores the switch would give the same answer twice, and the
  // comparison of `held` would pass without testing a second name.
  expect(other?.said).not.toEqual(usual?.said);
  expect(other?.held).toEqual(usual?.held);
});

test('the app can read what only creators see', async () => {
  complaints.length = 0;
  await site.signIn('creator');
  const { items } = await site.api('/web/dash/communities/activity/211');
  expect(CommunityActivityItemModel.registerList(items).value).toHaveLength(items.length);
  const { actions } = await site.api('/mobile/dash/creators/supporters', {
    _fields: { actions: { perPage: 25 } },
  });
  expect(SupporterActionModel.registerList(actions).value).toHaveLength(25);
  expect(complaints).toEqual([]);
  // The session is shared, and the tests after this one ask as `demo`.
  await site.signIn('demo');
});

test('the app can read its chats', () => {
  complaints.length = 0;
  const { world } = site.site;
  const rooms = [...world.chatRooms.values()];
  // No request here: the JSON is made straight from the world, so the messages of every room are
  // read, and not just those that one answer would hold.
  const messages = rooms.flatMap((room) => room.messages).map((row) => chatMessageJson(world, row));
  const shown = rooms.map((room) => chatRoomJson(world, room, world.users.get(1)));
  expect(ChatRoomModel.registerList(shown).value).toHaveLength(rooms.length);
  expect(ChatMessageModel.registerList(messages).value).toHaveLength(messages.length);
  expect(complaints).toEqual([]);
});

test('the app can read everything that can be collected', async () => {
  complaints.length = 0;
  const wish = { ownerUser: 1, user: 1 };
  const { collectibles } = await site.api('/mobile/inventory-collection', {
    _fields: { collectibles: wish },
  });
  // The answer is an object with a list under each key, and each list is checked by itself. An
  // empty one passes, as 0 equals 0.
  for (const list of Object.values(collectibles) as unknown[][]) {
    expect(Collectible.registerList(list).value).toHaveLength(list.length);
  }
  expect(complaints).toEqual([]);
});

test('the app has something to say about every notification that it asks for', async () => {
  const asked = Object.entries(notificationTypes).filter(([, { filterLabel }]) => filterLabel);
  const { items } = await site.api('/web/dash/activity/notifications', {
    notificationTypes: asked.map(([type]) => type),
    perPage: 60,
  });
  const said = NotificationModel.registerSupportedList(items).value.map(({ value }) => {
    const sentence = value.sentence.map(({ text }) => text).join(' ');
    return `${value.typeKey}: ${sentence}`;
  });
  // More sentences than types: if 12 types were asked for, 12 lines would fail and 13 pass.
  expect(said.length).toBeGreaterThan(asked.length);
  // Wants at least two characters after the colon, with no space at either end. The parts `Ann`
  // and an empty one are joined with a space left at the end, so a missing last part shows up.
  // Comparing with an empty list makes a failure print the lines themselves.
  expect(said.filter((line) => !/: \S.*\S$/.test(line))).toEqual([]);
});
