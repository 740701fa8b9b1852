import { trackEvent } from '@/core/analytics';
import { registerService } from '@/core/services';
import { createNetworkVideo } from '@/platform/video/networkVideo';
import { nothingLoaded } from '@/platform/video/playback';
import { AccountService } from '@/services/account/AccountService';
import { AppVideoController, AppVideoPlayerScrubberStage } from './AppVideoController';
import { FakeVideo } from './testing';

jest.mock('@/platform/video/networkVideo');
jest.mock('@/core/analytics');

let video: FakeVideo;
let account: AccountService;

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(trackEvent).mockClear();
  account = registerService(new AccountService());
  account.autoplayVideos.set(false);
  jest.mocked(createNetworkVideo).mockImplementation((_url, reports) => {
    video = new FakeVideo(reports);
    return video;
  });
});
afterEach(() => jest.useRealTimers());

const settle = () => jest.advanceTimersByTimeAsync(60);

async function playing(options?: { autoplay?: boolean }) {
  const controller = new AppVideoController('/video.mp4', 16 / 9, options);
  await controller.play();
  await settle();
  return controller;
}

test('a video loads when it is first played, or at once for who wants videos to start', async () => {
  const controller = new AppVideoController('/video.mp4', 1);
  await settle();
  expect([video.loads, controller.isPlaying.peek()]).toEqual([0, false]);
  const started = controller.play();
  expect([controller.isLoading.peek(), controller.isPlaying.peek()]).toEqual([true, true]);
  await started;
  expect([video.playback.isPlaying, controller.isLoading.peek()]).toEqual([true, false]);

  account.autoplayVideos.set(true);
  new AppVideoController('/video.mp4', 1);
  await settle();
  expect([video.loads, video.playback.isPlaying]).toEqual([1, false]);
});

test('a pause while it loads is kept', async () => {
  const controller = new AppVideoController('/video.mp4', 1);
  const started = controller.play();
  controller.pause();
  await started;
  await settle();
  expect([video.playback.isPlaying, controller.isPlaying.peek()]).toEqual([false, false]);
});

test.each([true, false])('what is asked of a slow start last holds (play: %s)', async (plays) => {
  const controller = new AppVideoController('/video.mp4', 1);
  let begin = () => {};
  const play = video.play.bind(video);
  video.play = async () => {
    const started = play();
    await new Promise<void>((done) => {
      begin = done;
    });
    return started;
  };
  void controller.play();
  await settle();
  controller.pause();
  video.tell({ bufferedEnd: 1000 });
  await settle();
  expect(controller.isPlayingOrPending).toBe(false);
  if (plays) void controller.play();
  begin();
  await settle();
  expect([video.playback.isPlaying, controller.isPlaying.peek()]).toEqual([plays, plays]);
});

test('a video that failed says so, and the next play loads it again where it broke off', async () => {
  const controller = await playing();
  video.tell({ position: 7000 });
  video.playback = nothingLoaded;
  video.reports.onFailure(new Error('Lost'));
  expect([controller.hasFailed.peek(), controller.isPlaying.peek()]).toEqual([true, false]);

  video.failures = 1;
  await controller.play();
  expect([controller.hasFailed.peek(), controller.isLoading.peek()]).toEqual([true, false]);
  await controller.play();
  expect(controller.hasFailed.peek()).toBe(false);
  expect(video.playback).toMatchObject({ isPlaying: true, position: 7000 });
});

test('what an iPhone has loaded by itself after a failure is loaded again by a tap', async () => {
  const controller = await playing();
  video.playback = nothingLoaded;
  video.reports.onFailure(new Error('Lost'));
  video.tell({ isLoaded: true, duration: 60_000 });
  await controller.play();
  await settle();
  expect([video.loads, controller.hasFailed.peek()]).toEqual([2, false]);
  expect([video.playback.isPlaying, controller.isReady.peek()]).toEqual([true, true]);
});

test('only a video that the user is with may be started by something else', async () => {
  const controller = new AppVideoController('/video.mp4', 1);
  const { isWatched } = video.reports;
  expect(isWatched()).toBe(false);
  await controller.play();
  controller.pause();
  expect(isWatched()).toBe(true);
  controller.isActive.set(false);
  expect(isWatched()).toBe(false);
  controller.isActive.set(true);
  controller.pause({ isLeft: true });
  expect(isWatched()).toBe(false);
});

test('a video that broke off goes on with the connection, unless it was paused since', async () => {
  const controller = await playing();
  const loseConnection = () => {
    video.playback = nothingLoaded;
    video.reports.onFailure(new Error('Lost'));
  };
  loseConnection();
  loseConnection();
  await controller.playIfBrokenOff();
  await settle();
  expect([controller.hasFailed.peek(), controller.isPlaying.peek()]).toEqual([false, true]);

  loseConnection();
  controller.pause();
  await controller.playIfBrokenOff();
  expect([controller.hasFailed.peek(), controller.isPlaying.peek()]).toEqual([true, false]);
});

test('a start that the browser refuses counts as paused, and is not measured as one', async () => {
  const controller = new AppVideoController('/video.mp4', 1, { autoplay: true });
  const listener = controller.addListener();
  video.refusesToPlay = true;
  await controller.play();
  await settle();
  expect(controller.isPlaying.peek()).toBe(false);
  await jest.advanceTimersByTimeAsync(940);
  listener.dispose();
  expect(trackEvent).toHaveBeenCalledTimes(1);
  expect(trackEvent).toHaveBeenCalledWith('video_autoplay_skip', { time_in_ms: 1000 });
});

test('the last view to let go frees the player, once', async () => {
  const controller = await playing({ autoplay: true });
  const [first, second] = [controller.addListener(), controller.addListener()];
  first.dispose();
  expect(video.isReleased).toBe(false);
  second.dispose();
  expect(video.isReleased).toBe(true);
  expect(jest.mocked(trackEvent).mock.calls.map(([name]) => name)).toEqual([
    'video_autoplay_start',
  ]);
});

test.each<[string, (controller: AppVideoController) => void, boolean]>([
  ['plays on', () => {}, true],
  [
    'has just been started again plays on',
    (controller) => {
      controller.pause();
      jest.advanceTimersByTime(60);
      void controller.play();
    },
    true,
  ],
  ['was just paused stops', (controller) => controller.pause(), false],
  ['is out of sight stops', (controller) => controller.isActive.set(false), false],
  ['is being dragged stops', (controller) => controller.isScrubbing.set(true), false],
])('at its end a video that %s', async (_what, prepare, playsOn) => {
  const controller = await playing();
  prepare(controller);
  video.tell({ isPlaying: false, hasEnded: true, position: 60_000 });
  expect(video.playback.isPlaying).toBe(playsOn);
});

test('a video plays on at its end, also when a busy page hears late of it', async () => {
  const controller = await playing();
  video.tell({ position: 59_900 });
  // The browser's video has stopped by itself, and its events wait.
  video.playback = { ...video.playback, isPlaying: false, hasEnded: true, position: 60_000 };
  await settle();
  video.reports.onChange();
  expect([video.playback.isPlaying, controller.isPlaying.peek()]).toEqual([true, true]);
});

test.each([
  [10_000, 2, 20_000],
  [58_000, 1, 60_000],
  [3000, -1, 0],
])('from %i, %i skips lead to %i', async (from, skips, to) => {
  const controller = await playing();
  video.tell({ position: from });
  for (let i = 0; i < Math.abs(skips); i++) {
    await (skips > 0 ? controller.skipForward() : controller.skipBack());
  }
  expect(controller.position.peek()).toBe(to);
});

test('a drag along the bar pauses, and goes on if the video was playing', async () => {
  const { start, scrub, end } = AppVideoPlayerScrubberStage;
  const controller = await playing();
  await controller.seekWithStage(start, 5000);
  await settle();
  expect([video.playback.isPlaying, controller.isScrubbing.peek()]).toEqual([false, true]);
  await controller.seekWithStage(scrub, 9000);
  await controller.seekWithStage(end, 90_000);
  expect([video.playback.isPlaying, controller.isScrubbing.peek()]).toEqual([true, false]);
  expect(controller.position.peek()).toBe(60_000);

  controller.pause();
  await settle();
  await controller.seekWithStage(start, 5000);
  await controller.seekWithStage(end, 5000);
  expect(video.playback.isPlaying).toBe(false);
});

test('only a pause for being out of sight is taken back by itself', async () => {
  const controller = await playing();
  controller.pause();
  await controller.play({ onlyIfPaused: true });
  expect(video.playback.isPlaying).toBe(false);
  controller.pause({ keepForResume: true });
  await controller.play({ onlyIfPaused: true });
  expect(video.playback.isPlaying).toBe(true);
});

test('controls stay with a paused video and leave a playing one alone', async () => {
  const controller = await playing();
  controller.showControlsForAWhile();
  await jest.advanceTimersByTimeAsync(2000);
  expect(controller.controlsHidden.peek()).toBe(true);
  controller.pause();
  await settle();
  controller.showControlsForAWhile();
  await jest.advanceTimersByTimeAsync(2000);
  expect(controller.controlsHidden.peek()).toBe(false);
});
