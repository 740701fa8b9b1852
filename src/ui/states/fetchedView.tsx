import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { takeNewBuild } from '@/services/unsent/takeNewBuild';
import { LoadingPage } from './LoadingPage';
import { LoadStateBuilder } from './LoadStateBuilder';

const logger = new AppLogger('Screens');

const asPage = (controller: ErrorController) => (
  <LoadStateBuilder controller={controller} builder={LoadingPage} />
);

interface ViewCode<Props> {
  name: string;
  fetch: () => Promise<ComponentType<Props>>;
  whileMissing: (controller: ErrorController) => ReactNode;
  view?: ComponentType<Props>;
}

/**
 * A view whose code is fetched when it is first shown. React's own `lazy` keeps a failed download
 * for good; here "Retry", or the next time that it is shown, fetches it again. What was fetched
 * `ahead` is drawn at once.
 */
export function fetchedView<Props extends object>(
  name: string,
  fetch: () => Promise<ComponentType<Props>>,
  whileMissing: (controller: ErrorController) => ReactNode = asPage,
  { ahead = false } = {},
): ComponentType<Props> {
  const code: ViewCode<Props> = { name, fetch, whileMissing };
  // If this fails, the view that needs the code says so.
  if (ahead) load(code).catch(() => {});
  return (props) => <FetchedView code={code} props={props} />;
}

async function load<Props>(code: ViewCode<Props>): Promise<ComponentType<Props>> {
  code.view ??= await code.fetch();
  return code.view;
}

function FetchedView<Props extends object>({
  code,
  props,
}: {
  code: ViewCode<Props>;
  props: Props;
}) {
  const [View, setView] = useState(() => code.view);
  const [loading] = useState(() => {
    const show = async () => {
      try {
        const view = await load(code);
        setView(() => view);
      } catch (error) {
        if (await takeNewBuild()) return;
        logger.severe('Failed to load the code of a view', error, { name: code.name });
        // Then it says so, and goes on by itself once the device is online.
        const isOffline = !ConnectivityService.instance.online.peek();
        controller.setFromError(isOffline ? ErrorControllerIssue.generalConnection : error, {
          alreadyReported: true,
        });
      }
    };
    const controller = new ErrorController(show);
    return { show, controller };
  });
  const isMissing = !View;
  useEffect(() => {
    // Also when the code has come since this was drawn.
    if (isMissing) void loading.show();
  }, [isMissing, loading]);
  return View ? <View {...props} /> : code.whileMissing(loading.controller);
}
