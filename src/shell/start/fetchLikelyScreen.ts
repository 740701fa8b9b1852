import type { ComponentType } from 'react';
import { attempt } from '@/core/attempt';
import { takeHeadStart } from '@/core/headStart';
import { AppLogger } from '@/core/logger';
import { rootRoute } from '@/routes/startRoutes';
import { findScreenLoader, knownScreens } from '../screenTable';
import { firstScreenPref } from './AppStart';

const logger = new AppLogger('Service');

/**
 * Sends the first requests of the last start again, if that led to the main page: most starts ask
 * the same.
 */
export const askAhead = (): Promise<void> =>
  attempt(logger, 'ask ahead', async () => {
    if ((await firstScreenPref.get()) === rootRoute.name) await takeHeadStart();
  });

/**
 * Fetches the screen of the last start while the site is still being asked who is signed in. If
 * that fails, the page asks again and says so.
 */
export async function fetchLikelyScreen(): Promise<void> {
  const name = await firstScreenPref.get();
  const screen = await findScreenLoader(name)?.().catch(() => undefined);
  // A screen in this table is drawn at once.
  if (screen && !knownScreens.has(name)) knownScreens.set(name, screen as ComponentType<object>);
}
