import Storage from 'expo-sqlite/kv-store';

export interface PreferenceStore {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<unknown>;
}

export const preferences: PreferenceStore = Storage;
