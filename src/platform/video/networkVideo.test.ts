import { Platform } from 'react-native';
import { createNetworkVideo } from './networkVideo';

/** As both systems have it: whoever waits for more of a video is told that it doesn't play. */
const mockPlayer = {
  playing: false,
  duration: 60,
  listeners: new Map<string, (event: object) => void>(),
  addListener(name: string, listener: (event: object) => void) {
    this.listeners.set(name, listener);
  },
  bufferOptions: {},
  timeUpdateEventInterval: 0,
  source: {},
  async replaceAsync(source: object) {
    this.source = source;
    this.become('readyToPlay', false);
  },
  play: () => {},
  replay: () => {},
  pause() {
    if (this.playing) this.become('readyToPlay', false);
  },
  become(status: string, playing: boolean) {
    const hasTurned = this.playing !== playing;
    this.playing = playing;
    this.listeners.get('statusChange')?.({ status });
    if (hasTurned) this.listeners.get('playingChange')?.({ isPlaying: playing });
  },
};
let mockPlayers = 0;
const mockCacheSizes: number[] = [];
jest.mock('expo-video', () => ({
  createVideoPlayer() {
    mockPlayers += 1;
    return mockPlayer;
  },
  async setVideoCacheSizeAsync(size: number) {
    if (mockPlayers > 0) throw new Error('Cannot clear cache while there are active players');
    mockCacheSizes.push(size);
  },
}));

/** Of both systems, from the end of a video to its first picture. */
const turns: Record<string, (player: typeof mockPlayer) => void> = {
  Android(player) {
    player.listeners.get('playToEnd')?.({});
    player.become('idle', false);
    player.become('loading', false);
    player.become('readyToPlay', false);
  },
  iOS(player) {
    player.listeners.get('playToEnd')?.({});
    player.become('readyToPlay', false);
  },
};

const noReports = { onChange: () => {}, onFailure: () => {}, isWatched: () => true };

test('Android keeps what has played, and spends little on what nobody watches', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  const left = createNetworkVideo('https://site.example/left.mp4', noReports);
  const loading = left.load();
  left.release();
  await loading;
  expect(mockPlayers).toBe(0);

  const video = createNetworkVideo('https://site.example/a.mp4', noReports);
  await video.load();
  expect(mockCacheSizes).toHaveLength(1);
  expect(mockPlayer.source).toEqual({ uri: 'https://site.example/a.mp4', useCaching: true });
  const ahead = { preferredForwardBufferDuration: 5 };
  expect(mockPlayer.bufferOptions).toEqual(ahead);
  expect(mockPlayer.timeUpdateEventInterval).toBe(0);
  await video.play();
  expect(mockPlayer.bufferOptions).toEqual({ preferredForwardBufferDuration: 15 });
  expect(mockPlayer.timeUpdateEventInterval).toBe(0.25);
  video.pause({ isLeft: true });
  expect(mockPlayer.bufferOptions).toEqual(ahead);
  expect(mockPlayer.timeUpdateEventInterval).toBe(0);
  jest.restoreAllMocks();
});

test('a video that starts or waits for data counts as playing until it is paused', async () => {
  const video = createNetworkVideo('https://site.example/a.mp4', noReports);
  const told = () => [video.playback.isPlaying, video.playback.isBuffering];
  await video.load();
  expect(told()).toEqual([false, false]);
  await video.play();
  // The player itself says so later.
  expect([mockPlayer.playing, ...told()]).toEqual([false, true, false]);
  mockPlayer.become('readyToPlay', true);
  mockPlayer.become('loading', false);
  expect(told()).toEqual([true, true]);
  video.pause();
  expect(told()).toEqual([false, true]);
  await video.play();
  expect(told()).toEqual([true, true]);
  // A call came in meanwhile, and the system has paused it.
  mockPlayer.become('readyToPlay', false);
  expect(told()).toEqual([false, false]);
});

test('headphones and cars start a video only for who is with it', async () => {
  let isWatched = false;
  const reports = { ...noReports, isWatched: () => isWatched };
  const video = createNetworkVideo('https://site.example/a.mp4', reports);
  await video.load();
  mockPlayer.become('readyToPlay', true);
  expect([mockPlayer.playing, video.playback.isPlaying]).toEqual([false, false]);
  isWatched = true;
  mockPlayer.become('readyToPlay', true);
  expect([mockPlayer.playing, video.playback.isPlaying]).toEqual([true, true]);
});

test('the place that was looked for stays while an iPhone is on its way there', async () => {
  const video = createNetworkVideo('https://site.example/a.mp4', noReports);
  const follow = (...times: number[]) =>
    times.map((currentTime) => {
      mockPlayer.listeners.get('timeUpdate')?.({ currentTime, bufferedPosition: 60 });
      return video.playback.position / 1000;
    });
  await video.load();
  expect(follow(5)).toEqual([5]);
  await video.seek(40_000);
  expect(follow(5.25, 5.5, 40, 40.25)).toEqual([40, 40, 40, 40.25]);
  // At its end it starts over, which is no way back.
  await video.seek(60_000);
  turns.iOS?.(mockPlayer);
  await video.play();
  expect(follow(0.25)).toEqual([0.25]);
});

test.each(Object.keys(turns))(
  'a video that starts over on %s never counts as paused',
  async (system) => {
    const told: boolean[] = [];
    const video = createNetworkVideo('https://site.example/a.mp4', {
      ...noReports,
      onChange() {
        if (video.playback.hasEnded) void video.play();
        else told.push(video.playback.isPlaying);
      },
    });
    await video.load();
    mockPlayer.become('readyToPlay', true);
    told.length = 0;
    turns[system]?.(mockPlayer);
    expect([video.playback.isPlaying, video.playback.isBuffering]).toEqual([true, true]);
    mockPlayer.become('readyToPlay', true);
    expect([video.playback.isPlaying, video.playback.isBuffering]).toEqual([true, false]);
    expect(told).not.toContain(false);
    video.pause();
    expect(video.playback.isPlaying).toBe(false);
  },
);
