import { AppPageRoute, type AppPane, type AppRoute } from './AppRoute';
import { rootNavigator } from './RouteNavigator';

/** How much of the screen a page keeps beside its panes. */
export const SHARE_BESIDE_PANES = 0.3;

/** From the top one down. */
export const panesOf = (route: AppRoute): readonly AppPane[] =>
  route instanceof AppPageRoute ? [...route.openPanes.peek()].reverse() : [];

/** A page goes with its last pane, unless it is the app's first. */
export const goesWithPanes = (route: AppRoute): boolean => rootNavigator.peek()[0] !== route;

export function closeTopPane(route: AppPageRoute): void {
  const panes = route.openPanes.peek();
  if (panes.length <= 1) closePanes(route);
  else {
    route.openPanes.set(panes.slice(0, -1));
    panes.at(-1)?.onClosed?.();
  }
}

export function closePanes(route: AppPageRoute): void {
  // A page that closes takes its panes along, without a motion of their own.
  if (goesWithPanes(route)) {
    rootNavigator.remove(route);
    return;
  }
  const panes = panesOf(route);
  route.openPanes.set([]);
  for (const pane of panes) pane.onClosed?.();
}
