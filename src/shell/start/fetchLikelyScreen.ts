import type { ComponentType } from 'react';
import { takeHeadStart } from '@/core/headStart';
import { rootRoute } from '@/routes/startRoutes';
import { findScreenLoader, knownScreens } from '../screenTable';
import { firstScreenPref } from './AppStart';

/**
 * Most starts open on the same screen as the last one, so what it needs is fetched while the site is
 * still being asked who is there. Should that fail, the page asks again and tells.
 */
export async function fetchLikelyScreen(): Promise<void> {
  const name = await firstScreenPref.get();
  if (name === rootRoute.name) void takeHeadStart();
  const screen = await findScreenLoader(name)?.().catch(() => undefined);
  // Found there, it is drawn at once.
  if (screen && !knownScreens.has(name)) knownScreens.set(name, screen as ComponentType<object>);
}
