import { AppPageRoute, type AppRoute, ModalRoute } from './AppRoute';
import { rootNavigator } from './RouteNavigator';

const isReported = (route: AppRoute): boolean =>
  route instanceof AppPageRoute ||
  (route instanceof ModalRoute && route.kind !== 'dialog' && route.name !== null);

const hasPanes = (route: AppRoute): boolean =>
  route instanceof AppPageRoute && route.openPanes.peek().length > 0;

interface ScreenViewSettings {
  report: (screenName: string) => void;
  /** The tab that the main page shows; null while it reports for itself. */
  rootScreenName: () => string | null;
}

/** Tells analytics which screen the user looks at, each time that another one comes into view. */
export function reportScreenViews({ report, rootScreenName }: ScreenViewSettings): () => void {
  const nameOf = (route: AppRoute): string | null => {
    if (route instanceof AppPageRoute && hasPanes(route))
      return route.openPanes.peek().at(-1)?.name ?? null;
    return route.name === '/' ? rootScreenName() : route.name;
  };
  const subscription = rootNavigator.changes.subscribe(({ action, route, previous }) => {
    const leftPanes = hasPanes(route);
    const seen = action === 'push' ? route : action === 'pop' ? previous : undefined;
    if (!seen || !isReported(seen) || !isReported(route) || leftPanes) return;
    const name = nameOf(seen);
    if (name) report(name);
  });
  return () => subscription.cancel();
}
