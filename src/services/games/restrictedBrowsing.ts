import { LocalPref } from '@/core/prefs';

/** Whether this device asks before it shows a game for mature audiences. */
export const restrictedBrowsing = new LocalPref<boolean>('restricted-browsing', true);
