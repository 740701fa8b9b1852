import { type PreferenceStore, preferences } from '@/platform/preferences';
import { secrets } from '@/platform/secrets';

type PrefValue = string | number | boolean | string[];

interface PrefOptions<T> {
  onChanged?: (value: T) => void;
  /** Kept in the device's secure storage in place of the plain preferences. */
  secret?: boolean;
}

/** A small typed value that the app remembers on the device. */
export class LocalPref<T extends PrefValue | null> {
  constructor(
    readonly key: string,
    readonly defaultValue: T,
    private readonly options: PrefOptions<T> = {},
  ) {
    const { onChanged } = options;
    if (onChanged) this.followElsewhere(onChanged);
  }

  /** Hears of the values that other tabs of the browser set. */
  followElsewhere(take: (value: T) => void): void {
    this.store.onChangedElsewhere?.(this.key, () => void this.get().then(take));
  }

  /** A value that may be cleared; absent reads as null. */
  static nullable<V extends PrefValue>(
    key: string,
    accepts: (value: unknown) => value is V,
    options: PrefOptions<V | null> = {},
  ): LocalPref<V | null> {
    const pref = new LocalPref<V | null>(key, null, options);
    pref.accepts = accepts;
    return pref;
  }

  async get(): Promise<T> {
    const stored = decode(await this.store.getItem(this.key));
    return this.accepts(stored) ? (stored as T) : this.defaultValue;
  }

  async set(value: T): Promise<void> {
    if (!isPrefValue(value)) {
      throw new Error(`Unknown pref type: [LocalPref], value: [${typeof value}]`);
    }
    await this.store.setItem(this.key, JSON.stringify(value));
    this.options.onChanged?.(value);
  }

  /** Clears a nullable value, or sets the one given. */
  async remove(value: T | null = null): Promise<void> {
    if (value !== null) return this.set(value);
    await this.store.removeItem(this.key);
    this.options.onChanged?.(null as T);
  }

  private accepts = (value: unknown): boolean => sameType(value, this.defaultValue);

  private get store(): PreferenceStore {
    return this.options.secret ? secrets : preferences;
  }
}

const isTextList = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every((item) => typeof item === 'string');

function isPrefValue(value: unknown): value is PrefValue {
  return (
    typeof value === 'string' ||
    typeof value === 'boolean' ||
    Number.isInteger(value) ||
    isTextList(value)
  );
}

function sameType(value: unknown, other: unknown): boolean {
  if (Array.isArray(other)) return isTextList(value);
  return typeof value === typeof other && !Array.isArray(value) && value !== null;
}

function decode(stored: string | null): unknown {
  if (stored === null) return null;
  try {
    return JSON.parse(stored);
  } catch {
    return null;
  }
}
