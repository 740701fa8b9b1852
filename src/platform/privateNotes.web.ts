import type { PreferenceStore } from './preferences';

const notes = new Map<string, string>();

/**
 * Notes that last only as long as the page: the next person at this browser could read anything
 * stored.
 */
export const privateNotes: PreferenceStore = {
  getItem: async (key) => notes.get(key) ?? null,
  setItem: async (key, value) => void notes.set(key, value),
  removeItem: async (key) => notes.delete(key),
};
