import { LocalPref } from '@/core/prefs';

/**
 * Whether the token of somebody who signed out still has to be deleted. Until then the site goes on
 * sending their messages here.
 */
export const hasOldTokenPref = new LocalPref<boolean>('push-token-left', false);
