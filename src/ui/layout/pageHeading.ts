import { useContext } from 'react';
import type { ViewProps } from 'react-native';
import type { AppRoute } from '@/routes/AppRoute';
import { PaneContext, RouteContext } from '@/routes/back';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

const headings = new WeakMap<AppRoute, ViewElement>();

/** Where a screen reader begins with a page. */
export const headingOf = (route: AppRoute): ViewElement | undefined => headings.get(route);

/** For the view that holds the title of a page, or all that a sheet or a dialog has to say. */
export function usePageHeading(): ViewProps & { ref?: (view: ViewElement | null) => void } {
  const route = useContext(RouteContext);
  const isInPane = useContext(PaneContext) !== null;
  return {
    collapsable: false,
    ref: (view) => {
      if (view && route && !isInPane) headings.set(route, view);
    },
  };
}
