import type { Clock } from '@/realtime/clock';

const TICK_MS = 2;
/** A busy machine holds up whoever asks and whoever answers alike: its pauses are nobody's time. */
const LONGEST_STEP_MS = 4;

/** Real time that runs faster, so that minutes of pauses and heartbeats fit into seconds. */
export class FastClock implements Clock {
  /** Timers that still wait. */
  readonly timers = new Set<object>();
  private passed = 0;
  private last = performance.now();

  constructor(private readonly speed: number) {
    setInterval(this.now, TICK_MS).unref();
  }

  readonly now = (): number => {
    const time = performance.now();
    this.passed += Math.min(time - this.last, LONGEST_STEP_MS);
    this.last = time;
    return this.passed * this.speed;
  };

  after(ms: number, action: () => void): () => void {
    const due = this.now() + ms;
    const entry = {};
    let timer: NodeJS.Timeout;
    const wait = () => {
      timer = setTimeout(look, (due - this.now()) / this.speed);
    };
    const look = () => {
      if (this.now() < due) return wait();
      this.timers.delete(entry);
      action();
    };
    this.timers.add(entry);
    wait();
    return () => {
      clearTimeout(timer);
      this.timers.delete(entry);
    };
  }
}
