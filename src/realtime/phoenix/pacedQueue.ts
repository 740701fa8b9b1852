import type { Clock } from '../clock';

/** A frame of a screen that draws 60 times a second, and how much of it may go into messages. */
const FRAME_MS = 16;
const WORK_MS = 4;

/**
 * A queue that handles its items in order, at once while there are few. In a burst it pauses after
 * 4 ms of work in each frame: a browser would otherwise not draw before the last of ten thousand
 * messages is handled.
 */
export class PacedQueue<T> {
  private items: T[] = [];
  private next = 0;
  private frameStart = Number.NEGATIVE_INFINITY;
  private worked = 0;
  private endRest: (() => void) | null = null;

  constructor(
    private readonly clock: Clock,
    private readonly handle: (item: T) => void,
  ) {}

  add(item: T): void {
    this.items.push(item);
    if (!this.endRest) this.work();
  }

  /** Handles what is left without pausing. */
  finish(): void {
    while (this.next < this.items.length) this.handle(this.items[this.next++] as T);
    this.clear();
  }

  clear(): void {
    this.items = [];
    this.next = 0;
    this.endRest?.();
    this.endRest = null;
  }

  private work(): void {
    if (this.clock.now() - this.frameStart >= FRAME_MS) {
      this.frameStart = this.clock.now();
      this.worked = 0;
    }
    while (this.next < this.items.length) {
      if (this.worked >= WORK_MS) {
        this.rest();
        return;
      }
      const start = this.clock.now();
      this.handle(this.items[this.next++] as T);
      this.worked += this.clock.now() - start;
    }
    this.items = [];
    this.next = 0;
  }

  private rest(): void {
    this.endRest ??= this.clock.after(FRAME_MS, () => {
      this.endRest = null;
      this.work();
    });
  }
}
