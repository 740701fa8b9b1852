import { createVideoPlayer, setVideoCacheSizeAsync, type VideoPlayer } from 'expo-video';
import { Platform } from 'react-native';
import { type NetworkVideo, nothingLoaded, type Playback, type PlayerEvents } from './playback';

const SECONDS_BETWEEN_TIMES = 0.25;
const LONGEST_SEEK_MS = 3000;
const NEAR_MS = 1000;

/** How much is fetched of what comes next. Phones pay for it, also when nobody gets to see it. */
const SECONDS_AHEAD = { inFocus: 15, outOfFocus: 5 };

/** Of what has played, for the next turn of a video that starts over. iPhones can't keep streams. */
const KEPT_BYTES = 200 * 1024 * 1024;
const keepsVideos = () => Platform.OS === 'android';

let roomMade: Promise<void> | undefined;

/**
 * Makes room for kept videos, before there is any player. The phone remembers the size, so a
 * failure does no harm.
 */
function makeRoom(): Promise<void> {
  roomMade ??= keepsVideos()
    ? setVideoCacheSizeAsync(KEPT_BYTES).catch(() => {})
    : Promise.resolve();
  return roomMade;
}

const toMillis = (seconds: number) =>
  Number.isFinite(seconds) && seconds > 0 ? seconds * 1000 : 0;

interface Loading {
  resolve: () => void;
  reject: (error: unknown) => void;
}

export class DeviceVideo implements NetworkVideo {
  /** Made when the video is first wanted: devices run only a few of them at a time. */
  player: VideoPlayer | null = null;
  playback: Playback = nothingLoaded;
  private loading: Loading | null = null;
  private volume = 1;
  /** From its end until it moves again it counts as buffering, whatever the player says. */
  private startsOver = false;
  /** Until then the player may still be on its way to the place that it shall show. */
  private seeksUntil = 0;
  private released = false;

  constructor(
    private readonly url: string,
    private readonly reports: PlayerEvents,
  ) {}

  async load(): Promise<void> {
    await makeRoom();
    if (this.released) return;
    // An iPhone may have loaded by itself what had failed.
    this.playback = { ...this.playback, isLoaded: false };
    // An iPhone's player that has failed once may fail with whatever else it is given.
    this.player?.release();
    const player = this.createPlayer();
    this.player = player;
    await new Promise<void>((resolve, reject) => {
      this.loading = { resolve, reject };
      player.replaceAsync({ uri: this.url, useCaching: keepsVideos() }).catch(reject);
    }).finally(() => {
      this.loading = null;
    });
  }

  async play(): Promise<boolean> {
    this.loadAhead(SECONDS_AHEAD.inFocus);
    const { hasEnded } = this.playback;
    this.startsOver ||= hasEnded;
    if (hasEnded) {
      this.seeksUntil = 0;
      this.player?.replay();
    }
    this.player?.play();
    this.followTime(SECONDS_BETWEEN_TIMES);
    const isBuffering = this.startsOver || this.playback.isBuffering;
    // The player confirms it a moment later. Until then the video would seem to stop again.
    this.tell({ hasEnded: false, isBuffering, isPlaying: true });
    return true;
  }

  pause({ isLeft = false } = {}): void {
    this.player?.pause();
    this.startsOver = false;
    // Android would wake the app for it, also in the background.
    this.followTime(0);
    if (isLeft) this.loadAhead(SECONDS_AHEAD.outOfFocus);
    this.tell({ isPlaying: false });
  }

  async seek(position: number, isDragged = false): Promise<void> {
    if (!this.player || !this.playback.isLoaded) return;
    // An iPhone otherwise breaks off each seek for the next one, and shows none of the places.
    if (Platform.OS === 'ios') {
      this.player.scrubbingModeOptions = { scrubbingModeEnabled: isDragged };
    }
    this.seeksUntil = Date.now() + LONGEST_SEEK_MS;
    this.player.currentTime = position / 1000;
    this.tell({ position, hasEnded: false });
  }

  setVolume(volume: number): void {
    this.volume = volume;
    if (this.player) this.applyVolume(this.player);
    this.tell({ volume });
  }

  release(): void {
    this.released = true;
    this.player?.release();
    this.player = null;
  }

  private loadAhead(seconds: number, player = this.player): void {
    if (player) player.bufferOptions = { preferredForwardBufferDuration: seconds };
  }

  private followTime(interval: number): void {
    if (this.player) this.player.timeUpdateEventInterval = interval;
  }

  private createPlayer(): VideoPlayer {
    const player = createVideoPlayer(null);
    this.loadAhead(SECONDS_AHEAD.outOfFocus, player);
    player.loop = false;
    player.audioMixingMode = 'mixWithOthers';
    player.staysActiveInBackground = false;
    // The app holds the screen awake itself, for as long as a video plays.
    player.keepScreenOnWhilePlaying = false;
    this.applyVolume(player);

    player.addListener('statusChange', ({ status, error }) => {
      if (status === 'error') return this.fail(new Error(error?.message ?? 'The video failed.'));
      if (this.startsOver) return;
      if (status !== 'readyToPlay') return this.tell({ isBuffering: status === 'loading' });
      this.tell({
        isLoaded: true,
        isBuffering: false,
        isPlaying: player.playing,
        duration: toMillis(player.duration),
      });
      this.loading?.resolve();
    });
    player.addListener('playingChange', ({ isPlaying }) => {
      // On Android headphones and cars start what played last, also long after that.
      if (isPlaying && !this.reports.isWatched()) return player.pause();
      // A player that waits for more of the video says it has stopped, and goes on by itself.
      if (!isPlaying && this.playback.isBuffering) return;
      this.startsOver = false;
      this.tell({ isPlaying, isBuffering: false });
    });
    player.addListener('timeUpdate', ({ currentTime, bufferedPosition }) =>
      this.followPosition(toMillis(currentTime), toMillis(bufferedPosition)),
    );
    player.addListener('videoTrackChange', ({ videoTrack }) =>
      this.tell({ size: videoTrack?.size ?? null }),
    );
    player.addListener('playToEnd', () =>
      this.tell({ isPlaying: false, hasEnded: true, position: this.playback.duration }),
    );
    return player;
  }

  /** Until a seek is done an iPhone tells where it was before. */
  private followPosition(position: number, bufferedEnd: number): void {
    const isFar = Math.abs(position - this.playback.position) > NEAR_MS;
    if (isFar && Date.now() < this.seeksUntil) return;
    this.seeksUntil = 0;
    this.tell({ position, bufferedEnd });
  }

  /** A silent player leaves the device's other sound alone only when it counts as muted. */
  private applyVolume(player: VideoPlayer): void {
    player.volume = this.volume;
    player.muted = this.volume === 0;
  }

  private tell(change: Partial<Playback>): void {
    if (this.released) return;
    this.playback = { ...this.playback, ...change };
    this.reports.onChange();
  }

  private fail(error: Error): void {
    this.startsOver = false;
    this.playback = { ...nothingLoaded, position: this.playback.position };
    if (this.loading) this.loading.reject(error);
    else this.reports.onFailure(error);
  }
}

export const createNetworkVideo = (url: string, reports: PlayerEvents): NetworkVideo =>
  new DeviceVideo(url, reports);
