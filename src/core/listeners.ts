import { reportError } from './crashReports';

export type Listener = () => void;

/** Lists with news while `announceTogether` runs; they are told once the whole change is made. */
let waiting: Set<ListenerList> | null = null;

/**
 * Runs a change that touches many things. Whoever listens hears of it when it is complete, and once
 * for each of them. `whenDone` can put that off further.
 */
export function announceTogether<R>(
  change: () => R,
  whenDone: (announce: () => void) => void = (announce) => announce(),
): R {
  if (waiting) return change();
  const lists = new Set<ListenerList>();
  waiting = lists;
  try {
    return change();
  } finally {
    waiting = null;
    const announce = () => {
      for (const list of lists) list.notify();
    };
    if (lists.size > 0) whenDone(announce);
  }
}

/**
 * An ordered list of callbacks. Those added while a notification runs wait for the next one,
 * those removed while it runs are not called any more, and one that throws does not keep the
 * others from hearing the change.
 */
export class ListenerList {
  /** Raised by every notification: what React compares, since values change in place. */
  version = 0;
  /**
   * Each with the version that it was added at. A long list is left as quickly as a short one. There
   * is none while nobody listens: most values that were ever shown aren't any more.
   */
  private callbacks: Map<Listener, number> | undefined;
  /** Stand-ins for callbacks that were added more than once, since a map holds each key only once. */
  private repeats: WeakMap<Listener, Listener[]> | undefined;

  add(callback: Listener): void {
    this.callbacks ??= new Map();
    this.callbacks.set(
      this.callbacks.has(callback) ? this.repeat(callback) : callback,
      this.version,
    );
  }

  remove(callback: Listener): void {
    this.callbacks?.delete(this.repeats?.get(callback)?.pop() ?? callback);
    if (this.callbacks?.size === 0) this.callbacks = undefined;
  }

  get count(): number {
    return this.callbacks?.size ?? 0;
  }

  notify(): void {
    if (waiting) {
      waiting.add(this);
      return;
    }
    const version = ++this.version;
    for (const [callback, since] of this.callbacks ?? []) {
      if (since >= version) break;
      try {
        callback();
      } catch (error) {
        reportError(error);
      }
    }
  }

  private repeat(callback: Listener): Listener {
    const again = () => callback();
    this.repeats ??= new WeakMap();
    this.repeats.set(callback, [...(this.repeats.get(callback) ?? []), again]);
    return again;
  }
}
