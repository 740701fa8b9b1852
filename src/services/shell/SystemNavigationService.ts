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

/** Opens panes: they take the lower part of the screen and squeeze their page above. */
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
    const pane: AppPane = {
      id: ++lastId,
      name: `SplitNav::${name}`,
      render,
      onClosed,
      backRules: [],
    };
    const top = target.openPanes.peek().at(-1);
    // A second tap, while it is still coming in.
    if (top?.name === pane.name && !top.hasArrived) return true;
    target.openPanes.update((panes) => [...panes, pane]);
    if (route) void pushBuiltRoute(route);
    return true;
  }
}
