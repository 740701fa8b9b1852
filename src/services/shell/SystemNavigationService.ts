import type { ReactNode } from 'react';
import { AppService, getService } from '@/core/services';
import { AppPageRoute, type AppPane } from '@/routes/AppRoute';
import { pushBuiltRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';

interface PaneOptions {
  /** Opens this page together with the pane, in place of the page on top. */
  route?: AppPageRoute;
  onClosed?: () => void;
}

let lastId = 0;

/** Opens and closes panes: they take the lower part of the screen and squeeze their page above. */
export class SystemNavigationService extends AppService {
  static override readonly serviceName = 'SystemNavigationService';

  static get instance(): SystemNavigationService {
    return getService(SystemNavigationService);
  }

  /** False when there is no page to open it on, as over a sheet. */
  openSplitNavPane(
    name: string,
    render: () => ReactNode,
    { route, onClosed }: PaneOptions = {},
  ): boolean {
    const target = route ?? rootNavigator.peek().at(-1);
    if (!(target instanceof AppPageRoute)) return false;
    const pane: AppPane = { id: ++lastId, name: `SplitNav::${name}`, render, onClosed };
    target.openPanes.update((panes) => [...panes, pane]);
    if (route) void pushBuiltRoute(route);
    return true;
  }

  /** Closes the top pane. A page goes with its last one, unless it is the app's first. */
  popPane(route: AppPageRoute): void {
    const panes = route.openPanes.peek();
    if (panes.length <= 1) this.closePanes(route);
    else {
      route.openPanes.set(panes.slice(0, -1));
      panes.at(-1)?.onClosed?.();
    }
  }

  closePanes(route: AppPageRoute): void {
    const panes = route.openPanes.peek();
    if (panes.length === 0) return;
    route.openPanes.set([]);
    for (const pane of [...panes].reverse()) pane.onClosed?.();
    rootNavigator.remove(route);
  }
}
