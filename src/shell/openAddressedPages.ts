import { pagesBeforeReload } from '@/routes/browserHistory';
import { rootNavigator } from '@/routes/RouteNavigator';
import { RouteTracker } from '@/routes/RouteTracker';
import { authRoute, rootRoute } from '@/routes/startRoutes';
import { runAfterAuth } from '@/services/account/afterAuth';

/**
 * Opens what a browser had open before a reload, or the page that its address names; for strangers
 * as soon as they have signed in.
 */
export function openAddressedPages(): void {
  if (typeof location === 'undefined') return;
  const pages = pagesBeforeReload();
  const above = pages.filter(({ name }) => name !== rootRoute.name);
  const open = () => {
    for (const page of above) rootNavigator.push(page);
  };
  if (RouteTracker.isCurrent(rootRoute.name)) {
    const [first] = pages;
    if (first?.name === rootRoute.name) rootNavigator.replaceAll(first);
    open();
  } else if (RouteTracker.isCurrent(authRoute.name)) {
    const top = above.at(-1);
    if (top?.definition.opensSignedOut) rootNavigator.push(top);
    else if (top) runAfterAuth(open);
  }
}
