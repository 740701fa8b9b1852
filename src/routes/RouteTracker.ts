import { AppLogger } from '@/core/logger';
import { untracked } from '@/core/ref';
import { AppPageRoute, type AppRoute, ModalRoute } from './AppRoute';
import { type RouteChange, rootNavigator } from './RouteNavigator';

const logger = new AppLogger('Routing');

/** Pages and sheets are places; a dialog leaves the user where they were. */
const isPlace = (route: AppRoute): boolean =>
  route instanceof AppPageRoute || (route instanceof ModalRoute && route.kind === 'sheet');

/** Where the user is. Every getter is a tracked read. */
export const RouteTracker = {
  /** The name of the place on top; empty for a sheet without one. */
  get routeStack(): string {
    return rootNavigator.routes.findLast(isPlace)?.name ?? '';
  },

  /** The top route, of whatever kind. */
  get currentPage(): AppRoute | undefined {
    return rootNavigator.current;
  },

  get lastChangeWasPop(): boolean {
    return rootNavigator.lastChangeWasPop;
  },

  /** The same as `isRouteInStack`, without telling who is tracking reads. */
  isCurrent(name: string): boolean {
    return untracked(() => RouteTracker.routeStack === name);
  },
};

/** Whether the user is at the place of that name; a tracked read. */
export function isRouteInStack(name: string): boolean {
  return RouteTracker.routeStack === name;
}

/** Whether the page on top shows panes beside it; a tracked read. */
export function currentRouteHasOpenPanes(): boolean {
  const current = rootNavigator.current;
  return current instanceof AppPageRoute && current.openPanes.value.length > 0;
}

export function logRouteChange({ action, route, previous }: RouteChange): void {
  const name = route.name ?? '';
  const other = previous?.name ?? '';
  if (action === 'remove') {
    const current = RouteTracker.isCurrent(other)
      ? other
      : (rootNavigator.peek().at(-1)?.name ?? '');
    logger.info('[didRemove] called', { old: name, new_or_current: current });
  } else if (route instanceof AppPageRoute) {
    const [from, to] = action === 'push' ? [other, name] : [name, other];
    logger.info(action === 'push' ? '[didPush] called' : '[didPop] called', { old: from, new: to });
  }
}
