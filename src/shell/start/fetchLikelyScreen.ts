import { findScreenLoader } from '../screenTable';
import { firstScreenPref } from './AppStart';

/**
 * Most starts open on the same screen as the last one, so its code is fetched while the site is
 * still being asked. Should that fail, the page asks again and tells.
 */
export async function fetchLikelyScreen(): Promise<void> {
  const load = findScreenLoader(await firstScreenPref.get());
  await load?.().catch(() => {});
}
