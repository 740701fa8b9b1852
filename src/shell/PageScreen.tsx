import type { ComponentType } from 'react';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import type { AppPageRoute } from '@/routes/AppRoute';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { fetchedView } from '@/ui/states/fetchedView';
import { findScreenLoader, knownScreens } from './screenTable';
import { UnbuiltScreen } from './UnbuiltScreen';

/** Shows the screen of a page, after fetching its code the first time. */
export function PageScreen({ route }: { route: AppPageRoute }) {
  const Screen = findScreen(route.name);
  return (
    <ErrorBoundary name={`page ${route.name}`} fallback={FailedPage}>
      <Screen {...(route.args as object)} />
    </ErrorBoundary>
  );
}

function findScreen(name: string): ComponentType<object> {
  const known = knownScreens.get(name);
  if (known) return known;
  const load = findScreenLoader(name);
  const screen = load
    ? fetchedView<object>(name, load as () => Promise<ComponentType<object>>)
    : () => <UnbuiltScreen name={name} />;
  knownScreens.set(name, screen);
  return screen;
}

function FailedPage(retry: () => void) {
  const controller = new ErrorController(retry);
  return <ApiErrorView asPage controller={controller} issue={ErrorControllerIssue.general} />;
}
