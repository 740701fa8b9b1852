import type { ComponentType } from 'react';
import { attempt } from '@/core/attempt';
import { takeHeadStart } from '@/core/headStart';
import { AppLogger } from '@/core/logger';
import { rootRoute } from '@/routes/startRoutes';
import { findScreenLoader, knownScreens } from '../screenTable';
import { firstScreenPref } from './AppStart';

const logger = new AppLogger('Service');

/** Most starts lead a member to the same screen as the last one, and ask the site the same first. */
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
  // Found there, it is drawn at once.
  if (screen && !knownScreens.has(name)) knownScreens.set(name, screen as ComponentType<object>);
}
