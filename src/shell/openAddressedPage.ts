import { pageFromAddress } from '@/routes/addresses';
import { rootNavigator } from '@/routes/RouteNavigator';
import { RouteTracker } from '@/routes/RouteTracker';
import { authRoute, rootRoute } from '@/routes/startRoutes';
import { runAfterAuth } from '@/services/account/afterAuth';

/** Opens the page that the browser's address names, for strangers as soon as they have signed in. */
export function openAddressedPage(): void {
  const page = typeof location === 'undefined' ? null : pageFromAddress(location);
  if (!page) return;
  const open = () => rootNavigator.push(page);
  const isStranger = RouteTracker.isCurrent(authRoute.name);
  if (isStranger && !page.definition.opensSignedOut) runAfterAuth(open);
  else if (isStranger || RouteTracker.isCurrent(rootRoute.name)) open();
}
