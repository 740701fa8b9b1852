import { useContext, useEffect } from 'react';
import { setPageTitle } from '@/platform/pageTitle';
import { AppPageRoute, type AppRoute } from '@/routes/AppRoute';
import { PaneContext, RouteContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';

const titles = new WeakMap<AppRoute, string>();

/** Has to hear of each route that opens or closes. */
export function tellPageTitle(): void {
  const page = rootNavigator.peek().findLast((route) => route instanceof AppPageRoute);
  setPageTitle((page && titles.get(page)) ?? '');
}

/**
 * Names the page in the browser for as long as no other page lies over it. An empty name is the app's
 * own; without one the page is called as it was before.
 */
export function usePageTitle(title: string | undefined): void {
  const route = useContext(RouteContext);
  const isInPane = useContext(PaneContext) !== null;
  useEffect(() => {
    if (!route || title === undefined || isInPane) return;
    titles.set(route, title);
    tellPageTitle();
  }, [route, title, isInPane]);
}
