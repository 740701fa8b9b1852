import { AppPageRoute, type AppRoute } from './AppRoute';
import { type AddressArgs, findRouteDefinition, type RouteDefinition } from './defineRoute';
import { rootNavigator } from './RouteNavigator';
import { RouteTracker } from './RouteTracker';

/** The address of the top page; sheets and dialogs have none of their own. */
export function addressOf(routes: readonly AppRoute[]): string {
  const page = routes.findLast((route) => route instanceof AppPageRoute);
  if (!page || page.name === '/') return '/';
  const args = Object.entries(page.definition.toAddress?.(page.args) ?? {});
  const query = new URLSearchParams(
    args.filter((entry): entry is [string, string] => entry[1] !== undefined),
  ).toString();
  return `/${page.name}${query && `?${query}`}`;
}

/** The page that an address stands for, when it says enough to open it. */
export function pageFromAddress(
  address: Pick<Location, 'pathname' | 'search'>,
): AppPageRoute | null {
  const name = address.pathname.replace(/^\/+/, '');
  const definition = findRouteDefinition(name) as RouteDefinition<AddressArgs> | undefined;
  if (!definition?.toAddress) return null;
  const texts: AddressArgs = Object.fromEntries(new URLSearchParams(address.search));
  return new AppPageRoute(definition, definition.fromAddress?.(texts) ?? texts);
}

/** After a reload of the browser's page: what was open above the first page opens again. */
export function reopenAddressedPage(): void {
  if (typeof location === 'undefined') return;
  const page = pageFromAddress(location);
  const isAllowed =
    RouteTracker.isCurrent('/') ||
    (RouteTracker.isCurrent('auth') && page?.definition.opensSignedOut);
  if (page && isAllowed) rootNavigator.push(page);
}
