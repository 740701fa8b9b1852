import { AppPageRoute, type AppRoute } from './AppRoute';
import {
  type AddressArgs,
  allRouteDefinitions,
  findRouteDefinition,
  type RouteDefinition,
} from './defineRoute';
import { compilePath, fillPath, valuesOfPath } from './pathPattern';

/** The address that opens the page again, where there is one. Sheets and dialogs have none. */
export function ownAddressOf(route: AppRoute): string | null {
  if (!(route instanceof AppPageRoute)) return null;
  const { definition, args, shown } = route as AppPageRoute<object>;
  const texts = definition.toAddress?.({ ...args, ...shown.value });
  if (!texts) return null;
  for (const pattern of definition.paths ?? []) {
    const path = fillPath(pattern, texts);
    if (path) return path + queryOf(texts, compilePath(pattern).names);
  }
  return `/${route.name}${queryOf(texts)}`;
}

/** The address of the top page that has one. */
export function addressOf(routes: readonly AppRoute[]): string {
  for (let i = routes.length - 1; i >= 0; i--) {
    const address = ownAddressOf(routes[i] as AppRoute);
    if (address) return address;
  }
  return `/${routes[0]?.name ?? ''}`;
}

function queryOf(texts: AddressArgs, inPath: readonly string[] = []): string {
  const query = new URLSearchParams();
  for (const [name, text] of Object.entries(texts)) {
    if (text !== undefined && !inPath.includes(name)) query.set(name, text);
  }
  return query.size > 0 ? `?${query}` : '';
}

/** The page that an address stands for, when it says enough to open it. */
export function pageFromAddress(
  address: Pick<Location, 'pathname' | 'search'>,
): AppPageRoute | null {
  const found = findAddressed(address.pathname);
  if (!found?.definition.toAddress) return null;
  const { definition, values } = found;
  const texts = { ...Object.fromEntries(new URLSearchParams(address.search)), ...values };
  const args = definition.fromAddress ? definition.fromAddress(texts) : texts;
  return args && new AppPageRoute(definition, args);
}

interface Addressed {
  definition: RouteDefinition<AddressArgs>;
  values: AddressArgs;
}

/** By the name of a page, or by one of its paths on the site. */
function findAddressed(path: string): Addressed | null {
  const named = findRouteDefinition(path.replace(/^\/+/, ''));
  if (named) return { definition: named as RouteDefinition<AddressArgs>, values: {} };
  for (const definition of allRouteDefinitions()) {
    for (const pattern of (definition.paths ?? []).map(compilePath)) {
      const found = pattern.expression.exec(path);
      if (found?.[0] === path) {
        return {
          definition: definition as RouteDefinition<AddressArgs>,
          values: valuesOfPath(pattern, found),
        };
      }
    }
  }
  return null;
}
