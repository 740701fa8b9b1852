import { AppPageRoute, type AppRoute } from './AppRoute';
import { type AddressArgs, findRouteDefinition, type RouteDefinition } from './defineRoute';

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
