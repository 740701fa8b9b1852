import type { PreferenceStore } from './preferences';

const notes = new Map<string, string>();

/** Whoever uses a browser next can read what it has stored, so this lasts only as long as the page. */
export const privateNotes: PreferenceStore = {
  getItem: async (key) => notes.get(key) ?? null,
  setItem: async (key, value) => void notes.set(key, value),
  removeItem: async (key) => notes.delete(key),
};
