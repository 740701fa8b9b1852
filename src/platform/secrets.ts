import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import { Platform } from 'react-native';
import { developerLog } from './developerLog';
import { type PreferenceStore, preferences } from './preferences';

/** Unlocking a value takes the system a while, and every request needs two of them. */
const unlocked = new Map<string, string | null>();
/** The key store has not taken these yet, or failed. It may take them the next time. */
const unkept = new Set<string>();

/**
 * iOS keeps the secrets of an app that was removed, the session among them. One counts only with its
 * mark among the preferences, which go with the app.
 */
const markOf = (key: string) => `secret/${key}`;

/**
 * Android's store for keys is broken for good on some phones: there secrets last until the app ends.
 * An iPhone that was never unlocked since it was switched on has them all, and gives none.
 */
function goOnWithout(error: unknown): null {
  if (Platform.OS !== 'android') throw error;
  developerLog({ level: 'WARNING', logger: 'Secrets', error }, 'The key store failed.');
  return null;
}

async function unlock(key: string): Promise<string | null> {
  const read = () => getItemAsync(key);
  const [secret, mark] = await Promise.all([
    // It also fails now and then where it isn't broken, and nobody is to be signed out for that.
    read().catch(read).catch(goOnWithout),
    preferences.getItem(markOf(key)),
  ]);
  return mark === null ? null : secret;
}

export const secrets: PreferenceStore = {
  async getItem(key) {
    const known = unlocked.get(key);
    if (known !== undefined) return known;
    const stored = await unlock(key);
    // Something written while we read is newer.
    if (!unlocked.has(key)) unlocked.set(key, stored);
    return unlocked.get(key) ?? null;
  },
  async setItem(key, value) {
    // Some sites hand out the same session with each answer, and writing takes even longer.
    if (unlocked.get(key) === value && !unkept.has(key)) return;
    unkept.add(key);
    // An answer may bring a new session after somebody has locked their iPhone.
    const write = () => setItemAsync(key, value, { keychainAccessible: AFTER_FIRST_UNLOCK });
    const isKept = await write()
      .catch(write)
      .then(() => true, goOnWithout);
    if (isKept) await preferences.setItem(markOf(key), 'kept');
    // What is still there is older.
    else await preferences.removeItem(markOf(key));
    unlocked.set(key, value);
    if (isKept) unkept.delete(key);
  },
  async removeItem(key) {
    await deleteItemAsync(key);
    unlocked.set(key, null);
  },
};
