import { useContext } from 'react';
import { Ref } from '@/core/ref';
import { isAppAway, onLifecycleChange } from '@/platform/lifecycle';
import type { AppRoute } from '@/routes/AppRoute';
import { RouteContext, TabInViewContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

/** Whether the app is what the user looks at. */
const appIsResumed = new Ref(!isAppAway());
onLifecycleChange((state) => appIsResumed.set(state === 'resumed'));

/** The main page sets this while something of its own, such as its menu, lies over its tabs. */
export const shellIsCovered = new Ref(false);

/**
 * A page that is covered by another one, or by a sheet, is out of sight; one that is being closed
 * is in sight until it has gone. A tracked read.
 */
function isRouteCovered(route: AppRoute): boolean {
  const { routes } = rootNavigator;
  if (route === routes[0] && shellIsCovered.value) return true;
  return routes.includes(route) && routes.at(-1) !== route;
}

/** Whether the page of the calling view, or the one given, can be looked at right now. */
export function useIsInFront(page?: AppRoute): boolean {
  const own = useContext(RouteContext);
  const isTabInView = useContext(TabInViewContext);
  const route = page ?? own;
  const isInFront = useReactive(() => appIsResumed.value && !(route && isRouteCovered(route)));
  return isInFront && isTabInView;
}
