import { type ComponentType, useEffect, useMemo, useState } from 'react';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import type { AppPageRoute } from '@/routes/AppRoute';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { LoadingPage } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { findScreenLoader, loadedScreens } from './screenTable';
import { UnbuiltScreen } from './UnbuiltScreen';

type Screen = ComponentType<object>;

const logger = new AppLogger('Screens');

/** Shows the screen of a page, after fetching its code the first time. */
export function PageScreen({ route }: { route: AppPageRoute }) {
  const [Screen, setScreen] = useState(() => loadedScreens.get(route.name));
  const fetching = useMemo(() => {
    const fetchScreen = async () => {
      try {
        const screen = await fetchCode(route.name);
        setScreen(() => screen);
      } catch (error) {
        logger.severe('Failed to load a screen', error, { name: route.name });
        controller.setFromError(error, { alreadyReported: true });
      }
    };
    const controller = new ErrorController(fetchScreen);
    return { fetchScreen, controller };
  }, [route]);
  useEffect(() => {
    if (!loadedScreens.has(route.name)) void fetching.fetchScreen();
  }, [fetching, route]);

  if (!Screen) return <LoadStateBuilder controller={fetching.controller} builder={LoadingPage} />;
  return (
    <ErrorBoundary name={`page ${route.name}`} fallback={FailedPage}>
      <Screen {...(route.args as object)} />
    </ErrorBoundary>
  );
}

async function fetchCode(name: string): Promise<Screen> {
  const load = findScreenLoader(name);
  const screen = load ? ((await load()) as Screen) : () => <UnbuiltScreen name={name} />;
  loadedScreens.set(name, screen);
  return screen;
}

function FailedPage(retry: () => void) {
  const controller = new ErrorController(retry);
  return <ApiErrorView asPage controller={controller} issue={ErrorControllerIssue.general} />;
}
