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
 * What encrypts a secret, by the mark that the secret gets. An update of Android can break the key
 * that an app has made for good; a second one still works. Only what the mark names is up to date.
 */
const locks = {
  // An answer may bring a new session after somebody has locked their iPhone.
  kept: { keychainAccessible: AFTER_FIRST_UNLOCK },
  second: { keychainService: 'second' },
};

/**
 * Android's store for keys is broken for good on some phones: there secrets last until the app ends.
 * An iPhone that was never unlocked since it was switched on has them all, and gives none.
 */
function goOnWithout(error: unknown): null {
  if (Platform.OS !== 'android') throw error;
  developerLog({ level: 'WARNING', logger: 'Secrets', error }, 'The key store failed.');
  return null;
}

/** It also fails now and then where it isn't broken, and nobody is to be signed out for that. */
const tryTwice = <Result>(use: () => Promise<Result>) => use().catch(use).catch(goOnWithout);

async function unlock(key: string): Promise<string | null> {
  const [secret, mark] = await Promise.all([
    tryTwice(() => getItemAsync(key)),
    preferences.getItem(markOf(key)),
  ]);
  if (mark === 'second') return tryTwice(() => getItemAsync(key, locks.second));
  return mark === null ? null : secret;
}

/** Gives back the mark, or null where nothing keeps the value. */
async function lock(key: string, value: string): Promise<string | null> {
  for (const [mark, options] of Object.entries(locks)) {
    if (await tryTwice(() => setItemAsync(key, value, options).then(() => true))) return mark;
  }
  return null;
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
    const mark = await lock(key, value);
    if (mark) await preferences.setItem(markOf(key), mark);
    // What is still there is older.
    else await preferences.removeItem(markOf(key));
    unlocked.set(key, value);
    if (mark) unkept.delete(key);
  },
  async removeItem(key) {
    await preferences.removeItem(markOf(key));
    await deleteItemAsync(key);
    unlocked.set(key, null);
  },
};
