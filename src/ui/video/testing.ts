import { type NetworkVideo, nothingLoaded, type PlayerEvents } from '@/platform/video/playback';

/** Loads soon, or fails as often as it is told, and plays to its end when it is told. */
export class FakeVideo implements NetworkVideo {
  playback = nothingLoaded;
  loads = 0;
  failures = 0;
  refusesToPlay = false;
  isReleased = false;

  constructor(readonly reports: PlayerEvents) {}

  tell(change: Partial<typeof nothingLoaded>): void {
    this.playback = { ...this.playback, ...change };
    this.reports.onChange();
  }

  async load(): Promise<void> {
    this.loads++;
    await null;
    if (this.failures-- > 0) throw new Error('No connection');
    this.tell({ isLoaded: true, duration: 60_000 });
  }

  async play(): Promise<boolean> {
    if (!this.refusesToPlay) this.tell({ isPlaying: true, hasEnded: false });
    return !this.refusesToPlay;
  }

  pause = () => this.tell({ isPlaying: false });
  seek = async (position: number) => this.tell({ position });
  setVolume = (volume: number) => this.tell({ volume });
  release = () => {
    this.isReleased = true;
  };
}
