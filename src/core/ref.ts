/*
 * Records change in place under a `Ref` that stays the same, so identity says nothing about
 * change: no `memo` over a record, and no React Compiler. Read inside the smallest view that shows
 * the value, and with `useComputed` where many views read what matters to few of them. Change many
 * things at once in `announceTogether`: listeners hear of it when all of it is in.
 */

import { type Listener, ListenerList } from './listeners';
import { AppLogger } from './logger';

export const reactivityLogger = new AppLogger('Reactivity');

/** Hears of every `Ref` that is read while it is the current reader. */
export interface ReadTracker {
  trackRead(ref: Ref<unknown>): void;
}

let currentReader: ReadTracker | null = null;

export function runWithReadTracker<R>(reader: ReadTracker | null, run: () => R): R {
  const outer = currentReader;
  currentReader = reader;
  try {
    return run();
  } finally {
    currentReader = outer;
  }
}

/** Runs `run` without telling the current reader what it reads. */
export function untracked<R>(run: () => R): R {
  return runWithReadTracker(null, run);
}

/**
 * An observable value. Reading `value` registers the `Ref` with whoever is tracking reads;
 * storing a different one notifies at once, in the caller's turn.
 */
export class Ref<T> {
  disposed = false;
  protected held: T;
  private listeners: ListenerList | undefined;

  constructor(value: T) {
    this.held = value;
  }

  get value(): T {
    currentReader?.trackRead(this as Ref<unknown>);
    return this.held;
  }

  /** The value, read without telling the current reader. */
  peek(): T {
    return this.held;
  }

  get version(): number {
    return this.listenerList.version;
  }

  get listenerCount(): number {
    return this.listeners?.count ?? 0;
  }

  set(value: T): void {
    if (Object.is(value, this.held)) return;
    this.assign(value, true);
  }

  /** Stores what `change` returns and always notifies: the way to change a held object in place. */
  update(change: (held: T) => T): T {
    return this.updateWithChange((held) => [change(held), true]);
  }

  updateWithChange(change: (held: T) => [value: T, notify: boolean]): T {
    try {
      this.assign(...change(this.held));
    } catch (error) {
      reactivityLogger.severe('Error running [_processUpdate] on a [Ref]', error, {
        T: typeName(this.held),
      });
    }
    return this.held;
  }

  addListener(listener: Listener): () => void {
    this.listenerList.add(listener);
    return () => this.removeListener(listener);
  }

  removeListener(listener: Listener): void {
    this.listeners?.remove(listener);
  }

  notifyListeners(): void {
    // Without listeners nobody compares the version either, so it needn't be raised.
    this.listeners?.notify();
  }

  /** Only marks it: a disposed `Ref` still stores and notifies, a disposed `Computed` freezes. */
  dispose(): void {
    this.disposed = true;
  }

  protected assign(value: T, notify: boolean): void {
    this.held = value;
    if (notify) this.notifyListeners();
  }

  private get listenerList(): ListenerList {
    this.listeners ??= new ListenerList();
    return this.listeners;
  }
}

export const intRef = (value: number | null | undefined): Ref<number> => new Ref(value ?? 0);

function replaceListContents<T>(list: T[], items: Iterable<T>): void {
  const next = [...items];
  list.length = 0;
  for (const item of next) list.push(item);
}

function replaceSetContents<T>(set: Set<T>, items: Iterable<T>): void {
  const next = [...items];
  set.clear();
  for (const item of next) set.add(item);
}

/** Refills the held list or set, which keeps its identity. */
export function replaceAll<T>(ref: Ref<T[]> | Ref<Set<T>>, items: Iterable<T>): void {
  const next = [...items];
  if (sizeOf(ref.peek()) === 0 && next.length === 0) return;
  (ref as Ref<T[] | Set<T>>).update((collection) => {
    if (collection instanceof Set) replaceSetContents(collection, next);
    else replaceListContents(collection, next);
    return collection;
  });
}

/** Removes in place, and notifies only when something went. */
export function removeWhere<T>(ref: Ref<T[]> | Ref<Set<T>>, test: (item: T) => boolean): void {
  (ref as Ref<T[] | Set<T>>).updateWithChange((collection) => {
    const before = sizeOf(collection);
    if (collection instanceof Set) {
      for (const item of [...collection]) if (test(item)) collection.delete(item);
    } else {
      replaceListContents(
        collection,
        collection.filter((item) => !test(item)),
      );
    }
    return [collection, sizeOf(collection) !== before];
  });
}

/** The value inside a `Ref` that itself holds a `Ref`, following both. */
export function watchNestedObservable<T>(outer: Ref<Ref<T> | null>): T | null {
  return outer.value?.value ?? null;
}

function sizeOf(collection: unknown[] | Set<unknown>): number {
  return collection instanceof Set ? collection.size : collection.length;
}

function typeName(value: unknown): string {
  if (value === null) return 'null';
  return typeof value === 'object' ? (value?.constructor?.name ?? 'object') : typeof value;
}
