import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import type { PreferenceStore } from './preferences';

/** Unlocking a value takes the system a while, and every request needs two of them. */
const unlocked = new Map<string, string | null>();

export const secrets: PreferenceStore = {
  async getItem(key) {
    const known = unlocked.get(key);
    if (known !== undefined) return known;
    const stored = await getItemAsync(key);
    // What was written meanwhile is newer.
    if (!unlocked.has(key)) unlocked.set(key, stored);
    return unlocked.get(key) ?? null;
  },
  async setItem(key, value) {
    await setItemAsync(key, value);
    unlocked.set(key, value);
  },
  async removeItem(key) {
    await deleteItemAsync(key);
    unlocked.set(key, null);
  },
};
