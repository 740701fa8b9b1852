import Storage from 'expo-sqlite/kv-store';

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

export const preferences: PreferenceList = Storage;
