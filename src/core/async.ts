import { AppCancelTokenException } from './failures';
import { Ref } from './ref';
import { serverNow } from './serverTime';

export { AppCancelTokenException };

type Timer = ReturnType<typeof setTimeout>;

/** Runs an action once calls have paused for `delay`, or a burst of them has lasted `maxWait`. */
export class Debouncer {
  private timer: Timer | null = null;
  private accumulatedWait: number | null = null;
  private lastCall: number | null = null;

  constructor(
    private readonly delay: number,
    private readonly maxWait?: number,
  ) {}

  run(action: () => void): void {
    this.cancel();
    const now = serverNow().getTime();
    this.accumulatedWait =
      this.accumulatedWait === null ? 0 : this.accumulatedWait + now - (this.lastCall ?? now);
    this.lastCall = now;
    const fire = () => {
      this.timer = null;
      this.accumulatedWait = null;
      this.lastCall = null;
      action();
    };
    const wait =
      this.maxWait === undefined
        ? this.delay
        : Math.min(Math.trunc(this.maxWait - this.accumulatedWait), this.delay);
    if (wait < 0) fire();
    else this.timer = setTimeout(fire, wait);
  }

  cancel(): void {
    if (this.timer !== null) clearTimeout(this.timer);
    this.timer = null;
  }
}

/** Ignores calls while it cools down after the last action that completed. */
export class ActionThrottler {
  private readonly timer = new Ref<Timer | null>(null);

  constructor(private readonly duration: number) {}

  get isCoolingDown(): boolean {
    return this.timer.value !== null;
  }

  async call(action: () => Promise<void> | void): Promise<void> {
    if (this.isCoolingDown) return;
    await action();
    this.timer.set(setTimeout(() => this.timer.set(null), this.duration));
  }
}

/** Keeps a gap between the end of one action and the start of the next. */
export class SequentialRunner {
  private coolDown: Promise<void> | null = null;

  constructor(private readonly spacing: number) {}

  async call(action: () => Promise<void> | void): Promise<void> {
    if (this.coolDown) await this.coolDown;
    await action();
    const coolDown = sleep(this.spacing).then(() => {
      if (this.coolDown === coolDown) this.coolDown = null;
    });
    this.coolDown = coolDown;
  }
}

/** Lets the owner of long work stop it: the work asks after each awaited step. */
export class CancellationFlag {
  cancelled = false;

  cancel(): void {
    this.cancelled = true;
  }

  throwIfCanceled(): void {
    if (this.cancelled) throw new AppCancelTokenException();
  }
}

export const sleep = (ms: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, ms));
