import { Ref } from '@/core/ref';
import { everyPeriod } from '@/core/ticker';
import type { AssetSource } from '@/ui/assets/assetSource';

export interface SpriteSequence {
  frames: readonly AssetSource[];
  /** Frames a second. */
  fps: number;
  /** Empty frames after the last one. Each lasts as many ticks as there are of them. */
  pauseSlots?: number;
}

const shortestTick = 8;
const restingTick = 300;

/** Turns the frames of sprites that belong together, so that they stay in step. */
export class SpritePlayer {
  /** Which frame is due; beyond a sequence's last one there is nothing to draw. */
  readonly slot = new Ref(0);
  private readonly longest: SpriteSequence | undefined;
  private tick = 1;
  private watchers = 0;
  private stop: (() => void) | undefined;

  constructor(sequences: readonly SpriteSequence[]) {
    const most = Math.max(...sequences.map(({ frames }) => frames.length));
    this.longest = sequences.find(({ frames }) => frames.length === most);
  }

  /** Milliseconds between two ticks. */
  get interval(): number {
    return this.longest ? Math.max(1000 / this.longest.fps, shortestTick) : restingTick;
  }

  get totalSlots(): number {
    return this.frameCount + this.pauseSlots;
  }

  /** Goes to a place between the start (0) and the end (1), to be in step with another player. */
  startAt(fraction: number): void {
    this.tick = 1;
    const slot = Math.max(0, Math.round(this.frameCount * fraction));
    this.slot.set(this.totalSlots > 0 ? slot % this.totalSlots : 0);
  }

  /** Runs while anybody watches. */
  watch(): () => void {
    this.watchers++;
    this.stop ??= everyPeriod(this.interval, () => this.advance());
    let watching = true;
    return () => {
      if (!watching) return;
      watching = false;
      this.watchers--;
      if (this.watchers > 0) return;
      this.stop?.();
      this.stop = undefined;
    };
  }

  private advance(): void {
    const isPause = this.slot.peek() >= this.frameCount;
    if (this.tick++ < (isPause ? this.pauseSlots : 1)) return;
    this.tick = 1;
    this.slot.set((this.slot.peek() + 1) % Math.max(this.totalSlots, 1));
  }

  private get frameCount(): number {
    return this.longest?.frames.length ?? 0;
  }

  private get pauseSlots(): number {
    return this.longest?.pauseSlots ?? 0;
  }
}
