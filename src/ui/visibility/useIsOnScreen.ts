import { type RefObject, useContext, useEffect, useState } from 'react';
import { Ref } from '@/core/ref';
import { isAppAway, onLifecycleChange } from '@/platform/lifecycle';
import type { AppRoute } from '@/routes/AppRoute';
import { RouteContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { type ViewElement, watchInWindow } from './watchInWindow';

const appInFront = new Ref(!isAppAway());
onLifecycleChange((state) => appInFront.set(state === 'resumed' || state === 'inactive'));

/** Whether the view is visible; animations pause while it is not. */
export function useIsOnScreen(view: RefObject<ViewElement | null>): boolean {
  const route = useContext(RouteContext);
  const isPageShown = useReactive(() => appInFront.value && !isCovered(route));
  const [isInWindow, setInWindow] = useState(false);
  useEffect(() => {
    if (isPageShown && view.current) return watchInWindow(view.current, setInWindow);
  }, [isPageShown, view]);
  return isPageShown && isInWindow;
}

/** Sheets and dialogs leave the page below them in sight, another page doesn't. */
function isCovered(route: AppRoute | null): boolean {
  const { routes } = rootNavigator;
  const own = route ? routes.indexOf(route) : -1;
  return own >= 0 && routes.slice(own + 1).some((above) => !above.seeThrough);
}
