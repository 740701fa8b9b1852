import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import type { PreferenceStore } from './preferences';

export const secrets: PreferenceStore = {
  getItem: (key) => getItemAsync(key),
  setItem: (key, value) => setItemAsync(key, value),
  removeItem: (key) => deleteItemAsync(key),
};
