/*
 * Plays one address through a single video element, which moves between hosts instead of being
 * built again. `load` hands the address to the browser or to hls.js and waits for the metadata.
 * From then on element events call `onChange`, and whoever listens reads a fresh snapshot from
 * `playback`. `wantsToPlay` holds the intent apart from the element's own state, so that a move to
 * another host can take up playing again. Failures of the source meet in `fail`, which ends a
 * pending `load` or else reports to the owner. `release` comes last.
 */
import type Hls from 'hls.js';
import { type NetworkVideo, nothingLoaded, type Playback, type PlayerEvents } from './playback';

const HLS_TYPE = 'application/vnd.apple.mpegurl';
/**
 * Resolving against the page lets relative addresses through, and looking at the path alone
 * ignores a query: `clip.m3u8?t=1` still counts as HLS.
 */
const isHls = (url: string) => new URL(url, location.href).pathname.endsWith('.m3u8');

const CHANGES = [
  'loadedmetadata',
  'durationchange',
  'timeupdate',
  'progress',
  'play',
  'playing',
  'pause',
  'waiting',
  'canplay',
  'seeked',
  'ended',
  'volumechange',
  'resize',
] as const;

/**
 * One video element, whoever shows it: a page that takes the video over takes the element, and the
 * video goes on where it is.
 */
export class BrowserVideo implements NetworkVideo {
  readonly element = document.createElement('video');
  private readonly hosts: HTMLElement[] = [];
  /**
   * Aborting it removes the listeners registered with its signal, and tells `fetchSource` that the
   * video was released during the import.
   */
  private readonly events = new AbortController();
  private hls: Hls | null = null;
  /**
   * Rejects the `load` under way; null at other times, when `fail` reports to the owner instead.
   */
  private failLoad: ((error: unknown) => void) | null = null;
  /**
   * What was last asked for. `element.paused` can't stand in for it, since the browser also pauses
   * by itself when the element moves.
   */
  private wantsToPlay = false;
  /**
   * Set when `playSilenced` muted the element, as opposed to a volume of 0 that was asked for.
   */
  private isSilenced = false;

  constructor(
    private readonly url: string,
    private readonly reports: PlayerEvents,
  ) {
    const { element } = this;
    const { signal } = this.events;
    element.playsInline = true;
    element.preload = 'auto';
    element.tabIndex = -1;
    Object.assign(element.style, { width: '100%', height: '100%', objectFit: 'contain' });
    for (const name of CHANGES) element.addEventListener(name, reports.onChange, { signal });
    element.addEventListener(
      'error',
      () => this.fail(new Error(element.error?.message || 'The video failed.')),
      { signal },
    );
  }

  get playback(): Playback {
    const { element } = this;
    if (element.readyState < element.HAVE_METADATA) {
      return { ...nothingLoaded, volume: element.volume };
    }
    // The end of the last buffered range counts, even with gaps before it: ranges of 0–10 s and
    // 40–50 s give 50000. `end` throws on an empty list, hence the check of its length.
    const { buffered, videoWidth: width, videoHeight: height } = element;
    // The duration of a live stream is infinite, which becomes 0 here; 12.5 s becomes 12500.
    const toMillis = (seconds: number) => (Number.isFinite(seconds) ? seconds * 1000 : 0);
    return {
      isLoaded: true,
      isPlaying: !element.paused,
      isBuffering: !element.paused && element.readyState < element.HAVE_FUTURE_DATA,
      hasEnded: element.ended,
      duration: toMillis(element.duration),
      position: toMillis(element.currentTime),
      bufferedEnd: buffered.length > 0 ? toMillis(buffered.end(buffered.length - 1)) : 0,
      volume: element.muted ? 0 : element.volume,
      isSilenced: this.isSilenced,
      size: width > 0 && height > 0 ? { width, height } : null,
    };
  }

  async load(): Promise<void> {
    const { element } = this;
    await new Promise<void>((resolve, reject) => {
      this.failLoad = reject;
      element.addEventListener('loadedmetadata', () => resolve(), { once: true });
      // Only its rejection matters. When it resolves, the source has merely been set, and the
      // metadata is still to come.
      this.fetchSource().catch(reject);
    }).finally(() => {
      this.failLoad = null;
    });
  }

  async play(): Promise<boolean> {
    this.wantsToPlay = true;
    // After a silenced start, a new call tries with sound again: setting the same volume unmutes
    // the element, unless that volume is 0.
    if (this.isSilenced) this.setVolume(this.element.volume);
    try {
      await this.element.play().catch((error) => this.playSilenced(error));
      return true;
    } catch {
      // A pause ends a start that was under way.
      this.wantsToPlay = !this.element.paused;
      // A refused start need not bring an event of the element, so the change is reported here.
      this.reports.onChange();
      return false;
    }
  }

  /** Browsers refuse sound before somebody has tapped. */
  private async playSilenced(error: unknown): Promise<void> {
    const { element } = this;
    const isRefused = error instanceof DOMException && error.name === 'NotAllowedError';
    // Muting can't help if the element was muted already or the error is another one; `play` then
    // catches it and returns false.
    if (!isRefused || element.muted) throw error;
    this.isSilenced = true;
    element.muted = true;
    await element.play();
  }

  pause(): void {
    this.wantsToPlay = false;
    this.element.pause();
  }

  async seek(position: number): Promise<void> {
    const { element } = this;
    if (element.readyState < element.HAVE_METADATA) return;
    const { signal } = this.events;
    await new Promise<void>((resolve) => {
      // Listens before the position changes, so that the event can't be missed. A position of 1500
      // becomes 1.5 s below.
      element.addEventListener('seeked', () => resolve(), { once: true, signal });
      element.currentTime = position / 1000;
    });
  }

  setVolume(volume: number): void {
    this.isSilenced = false;
    this.element.volume = volume;
    // Only a muted video may start by itself.
    this.element.muted = volume === 0;
  }

  /** Moves the video element into `host`; when `host` leaves, it returns to the view before. */
  showIn(host: HTMLElement): () => void {
    // The hosts form a stack whose last one shows the video. With A and then B, A leaving changes
    // nothing on screen, while B leaving brings the video back to A.
    this.hosts.push(host);
    this.moveTo(host);
    return () => {
      this.hosts.splice(this.hosts.indexOf(host), 1);
      const next = this.hosts.at(-1);
      if (next) this.moveTo(next);
      else this.element.remove();
    };
  }

  release(): void {
    // Comes first, so that emptying the element below no longer reaches the owner as changes or an
    // error.
    this.events.abort();
    this.hls?.destroy();
    this.element.remove();
    this.element.removeAttribute('src');
    // Without a source, this makes the element let go of the media it held.
    this.element.load();
  }

  /** A browser pauses a video that it loses sight of, even for a moment. */
  private moveTo(host: HTMLElement): void {
    // Appending it again to the same parent would take it out for a moment and so pause it.
    if (this.element.parentElement === host) return;
    host.append(this.element);
    if (this.wantsToPlay) void this.play();
  }

  private async fetchSource(): Promise<void> {
    const { element, url } = this;
    this.hls?.destroy();
    this.hls = null;
    if (!isHls(url) || element.canPlayType(HLS_TYPE)) {
      element.src = url;
      element.load();
      return;
    }
    const { default: Hls } = await import('hls.js');
    // `release` may have run during the import; a player made now would be destroyed by nobody.
    if (this.events.signal.aborted) return;
    if (!Hls.isSupported()) throw new Error('This browser plays no such video.');
    // Its `maxBufferLength` is the least that it loads, however little is watched.
    const hls = new Hls({ capLevelToPlayerSize: true, maxMaxBufferLength: 15 });
    this.hls = hls;
    // Belongs to this one hls.js instance: the first fatal media error is recovered from, a second
    // one fails, and another `load` starts with a new chance.
    let hasRecovered = false;
    hls.on(Hls.Events.ERROR, (_event, { fatal, type, error }) => {
      if (!fatal) return;
      if (type === Hls.ErrorTypes.MEDIA_ERROR && !hasRecovered) {
        hasRecovered = true;
        hls.recoverMediaError();
      } else {
        this.fail(error);
      }
    });
    hls.loadSource(url);
    hls.attachMedia(element);
  }

  private fail(error: unknown): void {
    // Otherwise the next move to another host would start the failed video again.
    this.wantsToPlay = false;
    if (this.failLoad) this.failLoad(error);
    else this.reports.onFailure(error);
  }
}

export const createNetworkVideo = (url: string, reports: PlayerEvents): NetworkVideo =>
  new BrowserVideo(url, reports);
