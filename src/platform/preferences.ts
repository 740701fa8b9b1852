import Storage from 'expo-sqlite/kv-store';
import { developerLog } from './developerLog';

export interface PreferenceStore {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<unknown>;
  /** Tells of a value that another tab of the browser has changed. */
  onChangedElsewhere?(key: string, tell: () => void): void;
}

/** Secrets can't be listed, these can. */
export interface PreferenceList extends PreferenceStore {
  getAllKeys(): Promise<string[]>;
}

/** What a phone without any room left can't keep, or null where it can't remove something. */
const unkept = new Map<string, string | null>();

async function keep(key: string, value: string | null): Promise<void> {
  try {
    await (value === null ? Storage.removeItem(key) : Storage.setItem(key, value));
    unkept.delete(key);
  } catch (error) {
    unkept.set(key, value);
    developerLog({ level: 'WARNING', logger: 'Preferences', error }, 'The phone keeps nothing.');
  }
}

/**
 * A new app on a full phone has nothing to read from, and a damaged file doesn't get better. Where
 * reading fails for another reason there may be a value: an iPhone gives none before it was unlocked
 * for the first time.
 */
function nothingIfLost(error: unknown): null {
  if (/disk is full|not a database|malformed/.test(String(error))) return null;
  throw error;
}

export const preferences: PreferenceList = {
  async getItem(key) {
    const value = unkept.get(key);
    return value === undefined ? Storage.getItem(key).catch(nothingIfLost) : value;
  },
  setItem: keep,
  removeItem: (key) => keep(key, null),
  async getAllKeys() {
    const kept = (await Storage.getAllKeys().catch(nothingIfLost)) ?? [];
    return [...new Set([...kept, ...unkept.keys()])].filter((key) => unkept.get(key) !== null);
  },
};
