import { createNetworkVideo } from './networkVideo';

/** As both systems have it: whoever waits for more of a video is told that it doesn't play. */
const mockPlayer = {
  playing: false,
  duration: 60,
  listeners: new Map<string, (event: object) => void>(),
  addListener(name: string, listener: (event: object) => void) {
    this.listeners.set(name, listener);
  },
  replaceAsync: async () => mockPlayer.become('readyToPlay', false),
  play: () => {},
  pause: () => {},
  become(status: string, playing: boolean) {
    const hasTurned = this.playing !== playing;
    this.playing = playing;
    this.listeners.get('statusChange')?.({ status });
    if (hasTurned) this.listeners.get('playingChange')?.({ isPlaying: playing });
  },
};
jest.mock('expo-video', () => ({ createVideoPlayer: () => mockPlayer }));

test('a video that waits for data counts as playing until it is paused', async () => {
  const video = createNetworkVideo('https://site.example/a.mp4', {
    onChange: () => {},
    onFailure: () => {},
  });
  const told = () => [video.playback.isPlaying, video.playback.isBuffering];
  await video.load();
  expect(told()).toEqual([false, false]);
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
