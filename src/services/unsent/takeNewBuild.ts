import { findNewBuild } from '@/platform/newBuild';
import { someoneObjects } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { hasWords } from './writeDown';

const isWriting = () =>
  rootNavigator
    .peek()
    .some(({ unsent }) => [...unsent].some((read) => Object.values(read()).some(hasWords)));

/**
 * For files of the app that don't come: a browser's tab that was open while a new build came finds
 * those of its own no more, and is loaded anew, with all that is open. Not while somebody writes.
 */
export async function takeNewBuild(): Promise<boolean> {
  const load = await findNewBuild();
  if (!load || isWriting() || someoneObjects()) return false;
  load();
  return true;
}
