import type { Clock } from '@/realtime/clock';

/** Real time that runs faster, so that minutes of pauses and heartbeats fit into seconds. */
export class FastClock implements Clock {
  /** What still waits for its time. */
  readonly timers = new Set<NodeJS.Timeout>();

  constructor(private readonly speed: number) {}

  now = () => performance.now() * this.speed;

  after(ms: number, action: () => void): () => void {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      action();
    }, ms / this.speed);
    this.timers.add(timer);
    return () => {
      clearTimeout(timer);
      this.timers.delete(timer);
    };
  }
}
