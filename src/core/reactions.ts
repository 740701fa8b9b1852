import type { Listener } from './listeners';
import { type ReadTracker, Ref, reactivityLogger, runWithReadTracker } from './ref';

type AnyRef = Ref<unknown>;

/** One callback that listens to any number of `Ref`s, to each at most once, until disposed. */
export class RefReaction {
  disposed = false;
  private readonly watched = new Set<AnyRef>();

  constructor(private readonly callback: Listener) {}

  subscribeAll(refs: Iterable<AnyRef>): void {
    for (const ref of refs) {
      if (this.disposed || this.watched.has(ref)) continue;
      this.watched.add(ref);
      ref.addListener(this.callback);
    }
  }

  /** Stops listening to whatever is not in `refs`. */
  retain(refs: ReadonlySet<AnyRef>): void {
    for (const ref of this.watched) {
      if (refs.has(ref)) continue;
      this.watched.delete(ref);
      ref.removeListener(this.callback);
    }
  }

  addListener(listener: Listener): void {
    for (const ref of this.watched) ref.addListener(listener);
  }

  removeListener(listener: Listener): void {
    for (const ref of this.watched) ref.removeListener(listener);
  }

  dispose(): void {
    if (this.disposed) return;
    this.retain(new Set());
    this.disposed = true;
  }
}

export function watchRefs(refs: Iterable<Ref<never> | AnyRef>, callback: Listener): RefReaction {
  const reaction = new RefReaction(callback);
  reaction.subscribeAll(refs as Iterable<AnyRef>);
  return reaction;
}

export function watchRef<T>(ref: Ref<T>, callback: Listener): RefReaction {
  return watchRefs([ref as AnyRef], callback);
}

/**
 * Follows every `Ref` read under it and runs one change step, never inside itself. What changes
 * meanwhile is made up for right after, at most as often as it is told.
 */
export class ReactionOwner implements ReadTracker {
  readonly reaction = new RefReaction(() => this.onRefChanged());
  private busy = false;
  private hasMissed = false;

  constructor(
    private readonly changeStep: () => void,
    private readonly repeats = 0,
  ) {}

  trackRead(ref: AnyRef): void {
    this.reaction.subscribeAll([ref]);
  }

  onRefChanged(): void {
    if (this.busy) {
      this.hasMissed = true;
      reactivityLogger.warning('Tried building while already doing so.', {
        trace: new Error().stack ?? null,
      });
      return;
    }
    this.busy = true;
    try {
      for (let run = 0; run === 0 || (this.hasMissed && run <= this.repeats); run++) {
        this.hasMissed = false;
        this.changeStep();
      }
    } finally {
      this.busy = false;
    }
  }

  disposeReaction(): void {
    this.reaction.dispose();
  }
}

/** Watches whatever `Ref`s a function reads or returns. */
export class TrackedReaction {
  private readonly owner: ReactionOwner;

  constructor(
    private readonly collect: () => Iterable<unknown> | undefined,
    onChange: () => void,
  ) {
    this.owner = new ReactionOwner(() => {
      this.track();
      onChange();
    });
    this.track();
  }

  track(): void {
    runWithReadTracker(this.owner, () => {
      for (const item of this.collect() ?? []) if (item instanceof Ref) item.value;
    });
  }

  dispose(): void {
    this.owner.disposeReaction();
  }
}

/** A computation may change what it reads: it gets this many chances to come to rest. */
const COMPUTED_REPEATS = 3;

/** A value worked out from others, kept up to date while it lives. */
export class Computed<T> extends Ref<T> {
  private readonly owner: ReactionOwner;

  constructor(private readonly compute: () => T) {
    super(undefined as T);
    this.owner = new ReactionOwner(() => this.recompute(), COMPUTED_REPEATS);
    this.owner.onRefChanged();
  }

  override set(_value: T): void {
    throw new Error('Avoid making modifications to [Computed] values');
  }

  recompute(): void {
    if (this.disposed) return;
    const old = this.held;
    const value = this.evaluate();
    // An object may have changed in place, so only plain values can be known to be the same.
    this.assign(value, !(isPlain(old) && Object.is(old, value)));
  }

  override dispose(): void {
    this.owner.disposeReaction();
    super.dispose();
  }

  private evaluate(): T {
    return runWithReadTracker(this.owner, () => {
      const result = this.compute();
      if (result instanceof Ref) result.value;
      return result;
    });
  }
}

function isPlain(value: unknown): boolean {
  return value === null || (typeof value !== 'object' && typeof value !== 'function');
}

export class EmitterSubscription<T> {
  paused = false;

  constructor(
    readonly callback: (value: T) => void,
    private readonly remove: (subscription: EmitterSubscription<T>) => void,
  ) {}

  cancel(): void {
    this.remove(this);
  }

  pause(): void {
    this.paused = true;
  }

  resume(): void {
    this.paused = false;
  }
}

/** Events that are not state. Listeners added or removed during `emit` change after it. */
export class EventEmitter<T> {
  private subscriptions: EmitterSubscription<T>[] = [];
  private emitting = false;

  subscribe(callback: (value: T) => void): EmitterSubscription<T> {
    const subscription = new EmitterSubscription(
      callback,
      (self) => void this.removeListener(self),
    );
    void this.addListener(subscription);
    return subscription;
  }

  emit(value: T): void {
    const errors: unknown[] = [];
    this.emitting = true;
    for (const subscription of this.subscriptions) {
      if (subscription.paused) continue;
      try {
        subscription.callback(value);
      } catch (error) {
        errors.push(error);
      }
    }
    this.emitting = false;
    if (errors.length > 0) throw errors[0];
  }

  async addListener(subscription: EmitterSubscription<T>): Promise<void> {
    if (this.emitting) await deliveryEnd();
    this.subscriptions = [...this.subscriptions, subscription];
  }

  async removeListener(subscription: EmitterSubscription<T>): Promise<boolean> {
    if (this.emitting) await deliveryEnd();
    const had = this.subscriptions.includes(subscription);
    this.subscriptions = this.subscriptions.filter((other) => other !== subscription);
    return had;
  }

  clear(): void {
    this.subscriptions = [];
    this.emitting = false;
  }
}

const deliveryEnd = () => new Promise<void>((resolve) => setTimeout(resolve, 0));
