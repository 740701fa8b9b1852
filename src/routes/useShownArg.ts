import { useContext, useEffect } from 'react';
import { AppPageRoute } from './AppRoute';
import { RouteContext } from './back';
import type { RouteDefinition } from './defineRoute';

/**
 * For what a page has gone on to show since it was opened, as another channel: after a reload it
 * is opened with that.
 */
export function useShownArg<Args, Name extends keyof NonNullable<Args>>(
  definition: RouteDefinition<Args, unknown>,
  name: Name,
  value: NonNullable<Args>[Name],
): void {
  const route = useContext(RouteContext);
  useEffect(() => {
    if (route instanceof AppPageRoute && route.definition === definition) {
      route.shown.update((shown) => ({ ...shown, [name]: value }));
    }
  }, [route, definition, name, value]);
}
