import { useContext, useEffect, useRef } from 'react';
import { AppPageRoute } from '@/routes/AppRoute';
import { RouteContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';

/** Runs when the user comes back to the page of the calling view from another page. */
export function useOnReturn(onReturn: () => void): void {
  const own = useContext(RouteContext);
  const listener = useRef(onReturn);
  listener.current = onReturn;
  useEffect(() => {
    let hasLeft = false;
    return rootNavigator.addListener(() => {
      const top = rootNavigator.peek().at(-1);
      if (top !== own) hasLeft ||= top instanceof AppPageRoute;
      else if (hasLeft) {
        hasLeft = false;
        listener.current();
      }
    });
  }, [own]);
}
