import type { PlayerBuilderOptions, VideoPlayer, VideoPlayerStatus } from 'expo-video';
import { later } from './modules';

type NativePlayer = VideoPlayer & { emit(name: string, event: object): void };

/** The players that the app has, the last one that played at the end. */
const players = new Set<NativePlayer>();
/** Those that have failed. An iPhone's may then fail with whatever else they are given. */
const failed = new WeakSet<NativePlayer>();

function tell(player: NativePlayer, status: VideoPlayerStatus): void {
  Object.assign(player, { status });
  player.emit('statusChange', { status });
}

async function loadVideo(player: NativePlayer): Promise<void> {
  tell(player, 'loading');
  await later();
  Object.assign(player, { duration: 60 });
  tell(player, 'readyToPlay');
}

/** Videos load, as on a phone with a connection, and play when they are told to. */
export function connectVideos(system: 'android' | 'ios'): void {
  players.clear();
  const expoVideo = require('expo-video/build/ExpoVideo').default;
  const native = expoVideo.VideoPlayer.prototype;
  expoVideo.VideoPlayer = class extends expoVideo.VideoPlayer {
    constructor(source: object | null, isSync: boolean, options?: PlayerBuilderOptions) {
      // ExoPlayer takes it on the main thread only, and `expo-video` sets it on JavaScript's.
      if (system === 'android' && options?.videoChangeFrameRateStrategy) {
        throw new Error('Player is accessed on the wrong thread.');
      }
      super(source, isSync, options);
    }
  };
  const { pause, play, release, replaceAsync } = native;
  native.replaceAsync = async function (this: NativePlayer, source: object) {
    players.add(this);
    await replaceAsync.call(this, source);
    if (system === 'ios' && failed.has(this)) tell(this, 'error');
    else await loadVideo(this);
  };
  native.play = async function (this: NativePlayer) {
    players.delete(this);
    players.add(this);
    await later();
    play.call(this);
  };
  native.pause = async function (this: NativePlayer) {
    await later();
    pause.call(this);
  };
  native.release = function (this: NativePlayer) {
    players.delete(this);
    release.call(this);
  };
  // An iPhone loads what has failed once the app is in front again, and doesn't play it.
  const events = require('react-native/Libraries/EventEmitter/RCTDeviceEventEmitter').default;
  events.addListener('appStateDidChange', ({ app_state }: { app_state: string }) => {
    if (system === 'android' || app_state !== 'active') return;
    for (const player of players) if (player.status === 'error') void loadVideo(player);
  });
}

export const playingVideos = () => [...players].filter(({ playing }) => playing).length;

/** The connection breaks off. */
export function breakVideos(): void {
  for (const player of players) {
    failed.add(player);
    tell(player, 'error');
    player.pause();
  }
}

/** "Play" on headphones, or a car that connects: Android starts what played last. */
export function pressPlay(): void {
  [...players].at(-1)?.play();
}
