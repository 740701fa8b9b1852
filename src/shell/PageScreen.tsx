import type { ComponentType } from 'react';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import type { AppPageRoute } from '@/routes/AppRoute';
import { rootRoute } from '@/routes/startRoutes';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { fetchedView } from '@/ui/states/fetchedView';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { findScreenLoader, knownScreens } from './screenTable';
import { LoadingStartView } from './start/StartViews';

/** Shows the screen of a page, after fetching its code the first time. */
export function PageScreen({ route }: { route: AppPageRoute }) {
  const Screen = findScreen(route.name);
  return (
    <ErrorBoundary name={`page ${route.name}`} fallback={FailedPage}>
      <Screen {...(route.args as object)} />
    </ErrorBoundary>
  );
}

/** The main page comes right after the start, and from the same ground. */
const goOnStarting = (controller: ErrorController) => (
  <LoadStateBuilder controller={controller} builder={LoadingStartView} />
);

const noScreen = () => Promise.reject(new Error('The page has no screen.'));

function findScreen(name: string): ComponentType<object> {
  const known = knownScreens.get(name);
  if (known) return known;
  const fetch = (findScreenLoader(name) ?? noScreen) as () => Promise<ComponentType<object>>;
  const screen = fetchedView(name, fetch, name === rootRoute.name ? goOnStarting : undefined);
  knownScreens.set(name, screen);
  return screen;
}

function FailedPage(retry: () => void) {
  const controller = new ErrorController(retry);
  return <ApiErrorView asPage controller={controller} issue={ErrorControllerIssue.general} />;
}
