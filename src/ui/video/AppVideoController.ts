import { loggableAddress } from '@/core/address';
import { trackEvent } from '@/core/analytics';
import { Debouncer } from '@/core/async';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { createNetworkVideo } from '@/platform/video/networkVideo';
import type { NetworkVideo } from '@/platform/video/playback';
import { AccountService } from '@/services/account/AccountService';

/*
 * How the app plays a video: one controller for each address, any number of views that show it.
 *
 *   const controller = new AppVideoController(url, aspectRatio, { poster });
 *   const listener = controller.addListener();   // whoever holds one keeps the video alive
 *   void controller.play();
 *   <AppVideoPlayer aspectRatio={aspectRatio} controller={controller} />
 *   listener.dispose();                          // the last one frees the device's player
 *
 * `AppVideoPlayer` makes a controller of its own when it is given a `url` in place of one. All times
 * are in milliseconds. Views read the `Ref`s; nothing but the controller sets what the player tells.
 */

const logger = new AppLogger('AppVideoController');

const PLAYING_DELAY_MS = 50;
const CONTROLS_TIME_MS = 2000;
const SKIP_MS = 5000;

export enum AppVideoPlayerScrubberStage {
  start = 'start',
  scrub = 'scrub',
  end = 'end',
}

/** Keeps the controller that it came from alive until it is disposed. */
export class VideoControllerListener {
  constructor(readonly controller: AppVideoController) {}

  dispose(): void {
    this.controller.removeListener(this);
  }
}

interface VideoOptions {
  /** It is meant to start by itself, and what comes of that is measured. */
  autoplay?: boolean;
  poster?: string | null;
  muted?: boolean;
}

export class AppVideoController {
  readonly posterUrl: string | null;
  readonly muted: boolean;
  readonly autoplay: boolean;

  readonly volume = new Ref(0);
  /** The browser lets it play without its sound only, until somebody has tapped. */
  readonly isSilenced = new Ref(false);
  readonly duration = new Ref(0);
  readonly position = new Ref(0);
  readonly bufferedEnd = new Ref(0);
  /** On its way: the video itself, or another place in it. */
  readonly isLoading = new Ref(false);
  readonly isBuffering = new Ref(false);
  /**
   * What the player was told counts at once: on Android no timer runs while one is away. What it does
   * by itself counts a moment late, so that a short stop doesn't show.
   */
  readonly isPlaying = new Ref(false);
  /** From now on play and pause go straight to the player. */
  readonly isReady = new Ref(false);
  /** It could not be loaded, or not to the end. The next `play` tries again. */
  readonly hasFailed = new Ref(false);
  readonly isScrubbing = new Ref(false);
  readonly isSeeking = new Ref(false);

  /** The view that plays it can be seen. Otherwise it neither starts nor starts over. */
  readonly isActive = new Ref(true);
  readonly isFullscreen = new Ref(false);
  /** The view over the whole screen draws it, also on its way back. */
  readonly isAway = new Ref(false);
  readonly allowSpinner = new Ref(false);
  readonly controlsHidden = new Ref(true);
  /** Another view is about to take over: the one that shows it now lets it run. */
  handoverPending = false;
  /** It was paused for being out of sight, or waits for its page to be on top. */
  resumeWhenVisible: boolean | null = null;
  /** It played when a finger began to look for a place, and goes on when that is lifted. */
  playsAfterScrub = false;

  readonly video: NetworkVideo;
  private readonly playingDebouncer = new Debouncer(PLAYING_DELAY_MS);
  private listeners: readonly VideoControllerListener[] = [];
  private disposed = false;
  private loading: Promise<void> | null = null;
  private playRequested = false;
  private playInFlight = false;
  /** It failed while it played, or was about to. */
  private brokeOff = false;
  /** The user has moved on to something else, or never came to it. */
  private isLeft = true;
  private autoplayRequestedAt: number | null = null;
  private lastSeek = 0;
  private controlsTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    readonly url: string,
    /** Width over height. */
    readonly aspectRatio: number,
    { autoplay = false, poster = null, muted = false }: VideoOptions = {},
  ) {
    this.autoplay = autoplay;
    this.posterUrl = poster;
    this.muted = muted;
    this.video = createNetworkVideo(url, {
      onChange: () => this.syncFromPlayer(),
      onFailure: (error) => this.onFailure(error),
      isWatched: () => !this.isLeft && this.isActive.peek(),
    });
    this.video.setVolume(muted ? 0 : 1);
    if (AccountService.instance.autoplayVideos.peek()) void this.load();
  }

  get isPlayingOrPending(): boolean {
    return this.isPlaying.peek() || (!this.isReady.peek() && this.playRequested);
  }

  /** A tracked read. */
  get isPlayingSilenced(): boolean {
    return this.isSilenced.value && this.isPlaying.value;
  }

  /** `onlyIfPaused`: only where it was paused for being out of sight. */
  async play({ onlyIfPaused = false } = {}): Promise<void> {
    if (this.disposed || (onlyIfPaused && this.resumeWhenVisible !== true)) return;
    this.resumeWhenVisible = null;
    this.brokeOff = false;
    this.isLeft = false;
    this.setPlaying(true);
    if (this.isReady.peek()) {
      await this.video.play();
      return;
    }
    if (this.autoplay) this.autoplayRequestedAt ??= Date.now();
    this.playRequested = true;
    // An iPhone loads by itself what has failed, once the app is back, and that may fail again.
    if (this.video.playback.isLoaded && !this.hasFailed.peek()) this.syncFromPlayer();
    else await this.load();
  }

  /** Once the connection is back. Nothing starts that was paused, or out of sight, by then. */
  async playIfBrokenOff(): Promise<void> {
    if (this.brokeOff) await this.play();
  }

  /** Plays or pauses, for a tap on the picture. The first tap gives a silenced video its sound. */
  toggle(): void {
    if (this.giveSound()) return;
    if (this.isPlayingOrPending) this.pause();
    else void this.play();
  }

  /** Once somebody has tapped. False: it has its sound, or takes it up with the next `play`. */
  giveSound(): boolean {
    const isSilenced = this.isSilenced.peek() && this.isPlaying.peek();
    if (isSilenced) this.video.setVolume(1);
    return isSilenced;
  }

  /**
   * `keepForResume`: a later `play` with `onlyIfPaused` goes on.
   * `isLeft`: the user has moved on to something else.
   */
  pause({ keepForResume = false, isLeft = false } = {}): void {
    this.resumeWhenVisible = keepForResume;
    this.brokeOff = false;
    this.isLeft ||= isLeft;
    this.setPlaying(false);
    if (this.isReady.peek()) this.video.pause({ isLeft });
    else this.playRequested = false;
  }

  async seekWithStage(stage: AppVideoPlayerScrubberStage, target: number): Promise<void> {
    const isEnd = stage === AppVideoPlayerScrubberStage.end;
    if (!isEnd) this.isScrubbing.set(true);
    if (stage === AppVideoPlayerScrubberStage.start) {
      this.playsAfterScrub = this.isPlaying.peek();
      this.pause();
    }
    if (isEnd && this.playsAfterScrub) {
      this.playsAfterScrub = false;
      void this.play();
    }
    await this.seekTo(target, !isEnd);
    if (isEnd) this.isScrubbing.set(false);
  }

  async seekTo(target: number, isDragged = false): Promise<void> {
    if (this.disposed) return;
    const seek = ++this.lastSeek;
    this.isLoading.set(true);
    this.isSeeking.set(true);
    const end = Math.trunc(this.duration.peek());
    await this.video.seek(Math.min(Math.max(Math.trunc(target), 0), end), isDragged);
    // A drag sends the next place before the player has reached the last one.
    if (seek !== this.lastSeek) return;
    this.isSeeking.set(false);
    this.isLoading.set(!this.video.playback.isLoaded && !this.hasFailed.peek());
  }

  skipForward = (): Promise<void> => this.seekTo(this.video.playback.position + SKIP_MS);
  skipBack = (): Promise<void> => this.seekTo(this.video.playback.position - SKIP_MS);

  /** Shows the controls, and hides them again in a while if the video plays. */
  showControlsForAWhile(): void {
    this.controlsHidden.set(false);
    clearTimeout(this.controlsTimer);
    this.controlsTimer = setTimeout(() => {
      if (this.isPlaying.peek()) this.controlsHidden.set(true);
    }, CONTROLS_TIME_MS);
  }

  addListener(): VideoControllerListener {
    const listener = new VideoControllerListener(this);
    this.listeners = [...this.listeners, listener];
    return listener;
  }

  removeListener(listener: VideoControllerListener): void {
    this.listeners = this.listeners.filter((other) => other !== listener);
    if (this.listeners.length === 0 && !this.disposed) this.dispose();
  }

  private dispose(): void {
    this.disposed = true;
    this.trackAutoplay('video_autoplay_skip');
    clearTimeout(this.controlsTimer);
    this.playingDebouncer.cancel();
    this.video.release();
  }

  /** Loads the video. All who ask meanwhile share the same load. */
  private load(): Promise<void> {
    this.loading ??= this.loadOnce().finally(() => {
      this.loading = null;
    });
    return this.loading;
  }

  private async loadOnce(): Promise<void> {
    this.hasFailed.set(false);
    this.isLoading.set(true);
    const reached = this.position.peek();
    try {
      await this.video.load();
      if (this.disposed) return;
      // After a failure it goes on where it broke off.
      if (reached > 0) await this.video.seek(reached);
      this.syncFromPlayer();
    } catch (error) {
      this.onFailure(error);
    }
  }

  private onFailure(error: unknown): void {
    if (this.disposed) return;
    logger.warning('A video could not be played.', {
      address: loggableAddress(this.url),
      error: String(error),
    });
    this.brokeOff ||= this.playRequested || this.isPlaying.peek();
    this.playRequested = false;
    this.playInFlight = false;
    this.lastSeek++;
    this.isSeeking.set(false);
    this.isReady.set(false);
    this.setPlaying(false);
    this.isBuffering.set(false);
    this.isLoading.set(false);
    this.hasFailed.set(true);
  }

  private setPlaying(isPlaying: boolean): void {
    this.playingDebouncer.cancel();
    this.isPlaying.set(isPlaying);
  }

  private syncFromPlayer(): void {
    if (this.disposed || this.hasFailed.peek()) return;
    const now = this.video.playback;
    if (!now.isLoaded) return;
    this.volume.set(now.volume);
    this.isSilenced.set(now.isSilenced);
    this.position.set(now.position);
    this.duration.set(now.duration);
    this.bufferedEnd.set(now.bufferedEnd);
    this.isBuffering.set(now.isBuffering);
    this.isLoading.set(this.isSeeking.peek());
    // While it starts it counts as what was asked for last, which may be a pause.
    if (this.playInFlight) return;
    // A start that is still to come counts as playing.
    if (!this.playRequested) {
      this.playingDebouncer.run(() => this.isPlaying.set(now.isPlaying));
    }
    if (!this.isActive.peek()) return;

    if (this.isReady.peek()) this.startOverAtEnd();
    else if (this.playRequested) void this.startFirstTime();
    else this.isReady.set(true);
  }

  /** The playing flag lags behind: at the end of a video that was playing it is still set. */
  private startOverAtEnd(): void {
    const isMoving = this.isScrubbing.peek() || this.isSeeking.peek();
    if (this.video.playback.hasEnded && this.isPlaying.peek() && !isMoving) void this.video.play();
  }

  private async startFirstTime(): Promise<void> {
    this.playInFlight = true;
    const plays = await this.video.play();
    this.playInFlight = false;
    if (this.disposed || this.hasFailed.peek()) return;
    const wasCalledOff = !this.playRequested;
    this.playRequested = false;
    this.isReady.set(true);
    if (wasCalledOff) this.video.pause();
    else if (plays) this.trackAutoplay('video_autoplay_start');
    this.syncFromPlayer();
  }

  private trackAutoplay(event: string): void {
    if (this.autoplayRequestedAt === null) return;
    trackEvent(event, { time_in_ms: Date.now() - this.autoplayRequestedAt });
    this.autoplayRequestedAt = null;
  }
}
