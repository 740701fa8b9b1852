import type { CancellationFlag } from '@/core/async';
import { type Clock, pause } from './clock';

const LONGEST_MS = 30_000;

/** A number from 0 up to 1, as `Math.random` draws it. */
export type Random = () => number;

/** Pauses that grow by 1 to 2 s with every failure until they have reached 30 s. */
export class Backoff {
  private delay = 0;

  constructor(private readonly random: Random) {}

  next(): number {
    if (this.delay < LONGEST_MS) this.delay += 1000 + Math.floor(this.random() * 1000);
    return this.delay;
  }

  reset(): void {
    this.delay = 0;
  }
}

/** Runs a task until it succeeds. A canceled flag ends it with the error of that moment. */
export async function retryWithBackoff<T>(
  flag: CancellationFlag,
  task: () => Promise<T>,
  { clock, random }: { clock: Clock; random: Random },
): Promise<T> {
  const backoff = new Backoff(random);
  for (;;) {
    try {
      const result = await task();
      flag.throwIfCanceled();
      return result;
    } catch (error) {
      if (flag.cancelled) throw error;
    }
    await pause(clock, backoff.next());
    flag.throwIfCanceled();
  }
}
