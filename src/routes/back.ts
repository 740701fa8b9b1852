import { createContext, useContext, useEffect, useRef } from 'react';
import type { AppRoute, BackRule } from './AppRoute';
import { rootNavigator } from './RouteNavigator';

/**
 * The one way back. The system's Back, the browser's Back, Escape and the arrow in a page's bar
 * all come through here, so that whoever must be asked first is asked whichever was used.
 * False: there is nothing to go back to.
 */
export function requestBack(): boolean {
  const rule = rootNavigator.peek().at(-1)?.activeBackRule;
  if (!rule) return rootNavigator.pop();
  rule.run();
  return true;
}

export const RouteContext = createContext<AppRoute | null>(null);

/** The route that the calling view belongs to. */
export function useRoute(): AppRoute {
  const route = useContext(RouteContext);
  if (!route) throw new Error('This view is not part of a route');
  return route;
}

/**
 * Lets a view take the Back request for its route while `applies` holds: to close a pane, or to
 * ask about unsaved changes. The view mounted last is asked first.
 */
export function useBackRule(rule: BackRule): void {
  const route = useRoute();
  const latest = useRef(rule);
  useEffect(() => {
    latest.current = rule;
  });
  useEffect(() => {
    const entry: BackRule = {
      applies: () => latest.current.applies(),
      run: () => latest.current.run(),
    };
    route.backRules.push(entry);
    return () => {
      route.backRules.splice(route.backRules.indexOf(entry), 1);
    };
  }, [route]);
}
