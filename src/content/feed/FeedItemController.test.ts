/*
 * Tests FeedItemController with fake timers, fake video players and a feed reduced to what the
 * controller reads. Each test opens pages for feed items, then moves the focus, hides the feed or
 * registers changed models, and lets time pass before it looks. The shared map of players tells
 * which ones exist and whether they play; the mocked sendViewTick tells which views were counted.
 * Focus and visibility are Refs that beforeEach creates anew.
 */
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { EmberlitPost, ModelService, User } from '@/models';
import { createNetworkVideo } from '@/platform/video/networkVideo';
import { nothingLoaded } from '@/platform/video/playback';
import { AccountService } from '@/services/account/AccountService';
import { FeedContext } from '@/services/feeds/FeedContext';
import type { FeedController } from '@/services/feeds/FeedController';
import { FeedItem } from '@/services/feeds/FeedItem';
import { sendViewTick } from '@/services/posts/viewTicks';
import { FeedItemController } from './FeedItemController';

jest.mock('@/platform/video/networkVideo');
jest.mock('@/services/posts/viewTicks');

/** Players that are still held, and what each was told last. */
const players = new Map<string, 'playing' | 'paused'>();

/**
 * The id is the length of the name, so "one" has the id 3, which the view tick is checked against.
 * The name itself is the key under which the player turns up in the map.
 */
const video = (name: string) => ({
  id: name.length,
  media: [{ id: name.length, type: 'video-manifest', filename: 'f.m3u8', img_url: name }],
});
/**
 * The extra fields are spread last, so a test can replace the author.
 */
const newItem = (id: number, more: object = {}) =>
  new FeedItem(EmberlitPost.register({ id, user: { id: 7 }, communities: [], ...more }));

let isVisible: Ref<boolean>;
let activeItem: Ref<FeedItem | null>;

/**
 * start() follows the feed at once, so a test that needs a page to begin in focus sets activeItem
 * before it calls this. The cast holds because the controller reads just activeItem and context
 * from the feed.
 */
function open(item: FeedItem) {
  const feed = { activeItem, context: FeedContext.forYou } as unknown as FeedController;
  const post = item.post.peek() as Ref<EmberlitPost>;
  const page = new FeedItemController(feed, item, post, isVisible);
  return { page, post, close: page.start() };
}

beforeEach(() => {
  jest.useFakeTimers();
  registerService(new ModelService());
  // Without autoplay the controller would not start a video by itself, and no player would get to
  // "playing".
  registerService(new AccountService()).autoplayVideos.set(true);
  isVisible = new Ref(true);
  activeItem = new Ref<FeedItem | null>(null);
  players.clear();
  jest.mocked(sendViewTick).mockClear();
  jest.mocked(createNetworkVideo).mockImplementation((url, { onChange }) => {
    const video = {
      playback: { ...nothingLoaded, isLoaded: true },
      load: async () => onChange(),
      play: async () => tell(true),
      pause: () => void tell(false),
      seek: async () => {},
      setVolume: () => {},
      release: () => void players.delete(url),
    };
    // The playback is replaced before onChange is called, so whoever listens reads the new state
    // and not the old one.
    const tell = (isPlaying: boolean) => {
      players.set(url, isPlaying ? 'playing' : 'paused');
      video.playback = { ...video.playback, isPlaying };
      onChange();
      return true;
    };
    // A player is in the map from its creation to its release, so a missing key means that the
    // page holds none.
    players.set(url, 'paused');
    return video;
  });
});
afterEach(() => jest.useRealTimers());

/**
 * Lets pending promises and short timers finish. 60 ms is well below the 500 after which a view
 * counts.
 */
const settle = () => jest.advanceTimersByTimeAsync(60);

test('only the video in focus plays, while the feed can be seen, and its page gives it back', async () => {
  const [first, second] = [
    newItem(1, { videos: [video('one')] }),
    newItem(2, { videos: [video('second')] }),
  ];
  const pages = [open(first), open(second)];
  const states = async () => {
    await settle();
    return Object.fromEntries(players);
  };
  expect(await states()).toEqual({ one: 'paused', second: 'paused' });
  activeItem.set(first);
  expect(await states()).toEqual({ one: 'playing', second: 'paused' });
  activeItem.set(second);
  expect(await states()).toEqual({ one: 'paused', second: 'playing' });
  isVisible.set(false);
  expect(await states()).toEqual({ one: 'paused', second: 'paused' });
  isVisible.set(true);
  expect(await states()).toEqual({ one: 'paused', second: 'playing' });

  // A pause that did not come from hiding the feed has to outlast the feed going out of sight and
  // coming back.
  pages[1]?.page.video.peek()?.pause();
  await settle();
  isVisible.set(false);
  isVisible.set(true);
  expect(await states()).toEqual({ one: 'paused', second: 'paused' });

  // The post in focus gets another URL: the old player has to be released, and the new one starts
  // although the focus did not move.
  EmberlitPost.register({ id: 2, videos: [video('another')] });
  expect(await states()).toEqual({ one: 'paused', another: 'playing' });
  for (const { close } of pages) close();
  expect(await states()).toEqual({});
});

test('a post that stands in a feed twice is heard once', async () => {
  // Both items stand for post 1. Their players would share the key "one" in the map, so the check
  // asks the second page's own controller; false, and not undefined, proves that it has a video.
  const [first, again] = [newItem(1, { videos: [video('one')] }), newItem(1)];
  const [, second] = [open(first), open(again)];
  activeItem.set(first);
  await settle();
  expect([second.page.isActiveItem, second.page.video.peek()?.isPlaying.peek()]).toEqual([
    true,
    false,
  ]);
});

test('nothing plays of a blocked author until the post is asked for', async () => {
  const item = newItem(1, { user: { id: 8, is_blocked: true }, videos: [video('one')] });
  activeItem.set(item);
  const { page } = open(item);
  await settle();
  // For a covered post no player is even created, so nothing is loaded of it.
  expect([page.isCovered, players.size]).toEqual([true, 0]);
  page.isRevealed.set(true);
  await settle();
  expect(Object.fromEntries(players)).toEqual({ one: 'playing' });
  // Lifting the block also resets isRevealed, so the second block covers the post again and its
  // player is released.
  User.register({ id: 8, is_blocked: false });
  await settle();
  User.register({ id: 8, is_blocked: true });
  await settle();
  expect(players.size).toBe(0);
});

// Times are in ms after opening, and null means never in focus. What counts is the time in focus:
// 3600 - 3000 = 600 reaches the 500 needed, 3400 - 3000 = 400 does not.
test.each<[string, focusedAt: number | null, leftAt: number, seen: boolean]>([
  ['in focus from the start', 0, 1000, true],
  ['that comes into focus later', 3000, 3600, true],
  ['that is only swiped past', 3000, 3400, false],
  ['beside the one in focus', null, 5000, false],
])('a post %s', async (_what, focusedAt, leftAt, seen) => {
  const item = newItem(1, { videos: [video('one')] });
  open(item);
  if (focusedAt !== null) {
    await jest.advanceTimersByTimeAsync(focusedAt);
    activeItem.set(item);
  }
  await jest.advanceTimersByTimeAsync(leftAt - (focusedAt ?? 0));
  activeItem.set(newItem(2));
  await jest.advanceTimersByTimeAsync(5000);
  // A brief return must neither count a seen post a second time nor add to the 400 ms of one that
  // was swiped past.
  activeItem.set(item);
  activeItem.set(null);
  await jest.advanceTimersByTimeAsync(5000);
  const ticks = [
    ['post', 1, 'fyp'],
    ['video', 3],
  ];
  expect(jest.mocked(sendViewTick).mock.calls).toEqual(seen ? ticks : []);
});
