import type { PreferenceStore } from './preferences';

const PREFIX = 'quorvel.';
/** Takes over where a browser refuses storage, in private windows for one. */
const memory = new Map<string, string>();

export const preferences: PreferenceStore = {
  async getItem(key) {
    try {
      return localStorage.getItem(PREFIX + key) ?? memory.get(key) ?? null;
    } catch {
      return memory.get(key) ?? null;
    }
  },
  async setItem(key, value) {
    try {
      localStorage.setItem(PREFIX + key, value);
    } catch {
      memory.set(key, value);
    }
  },
  async removeItem(key) {
    memory.delete(key);
    try {
      localStorage.removeItem(PREFIX + key);
    } catch {
      // Nothing was stored there.
    }
  },
  onChangedElsewhere(key, tell) {
    addEventListener('storage', (event) => event.key === PREFIX + key && tell());
  },
};
