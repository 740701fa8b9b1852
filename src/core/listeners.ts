import { reportError } from './crashReports';

export type Listener = () => void;

/**
 * An ordered list of callbacks. Those added while a notification runs wait for the next one,
 * those removed while it runs are not called any more, and one that throws does not keep the
 * others from hearing the change.
 */
export class ListenerList {
  /** Raised by every notification: what React compares, since values change in place. */
  version = 0;
  private callbacks: (Listener | null)[] = [];
  private notifying = 0;

  add(callback: Listener): void {
    this.callbacks.push(callback);
  }

  remove(callback: Listener): void {
    const at = this.callbacks.indexOf(callback);
    if (at < 0) return;
    if (this.notifying > 0) this.callbacks[at] = null;
    else this.callbacks.splice(at, 1);
  }

  get count(): number {
    return this.callbacks.reduce((count, callback) => (callback ? count + 1 : count), 0);
  }

  notify(): void {
    this.version++;
    const end = this.callbacks.length;
    if (end === 0) return;
    this.notifying++;
    for (let i = 0; i < end; i++) {
      try {
        this.callbacks[i]?.();
      } catch (error) {
        reportError(error);
      }
    }
    this.notifying--;
    if (this.notifying === 0 && this.callbacks.includes(null)) {
      this.callbacks = this.callbacks.filter((callback) => callback !== null);
    }
  }
}
