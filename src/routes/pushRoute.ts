import { AppPageRoute, type AppRoute } from './AppRoute';
import type { RouteDefinition, RouteOptions } from './defineRoute';
import { rootNavigator } from './RouteNavigator';
import { RouteTracker } from './RouteTracker';

/** Routes without arguments leave them out. */
type PushArguments<Args> = undefined extends Args
  ? [args?: Args, options?: RouteOptions]
  : [args: Args, options?: RouteOptions];

export function buildPageRoute<Args, Result>(
  definition: RouteDefinition<Args, Result>,
  ...[args, options]: PushArguments<Args>
): AppPageRoute<Args, Result> {
  return new AppPageRoute(definition, args as Args, options);
}

/** Resolves with what the route is closed with, or nothing, however it leaves the stack. */
export function pushBuiltRoute<Result>(route: AppRoute<Result>): Promise<Result | undefined> {
  rootNavigator.push(route as AppRoute);
  return route.popped;
}

export function pushRoute<Args, Result>(
  definition: RouteDefinition<Args, Result>,
  ...rest: PushArguments<Args>
): Promise<Result | undefined> {
  return pushBuiltRoute(buildPageRoute(definition, ...rest));
}

export function replaceStackWithRoute<Args, Result>(
  definition: RouteDefinition<Args, Result>,
  ...rest: PushArguments<Args>
): Promise<Result | undefined> {
  const route = buildPageRoute(definition, ...rest);
  rootNavigator.replaceAll(route as AppRoute);
  return route.popped;
}

/** Closes what is on top, with a result; the last page stays. */
export function popAppRoute(result?: unknown): boolean {
  return rootNavigator.pop(result);
}

/** Closes a route wherever it lies, without touching what was opened above it. */
export function closeRoute<Result>(route: AppRoute<Result>, result?: Result): boolean {
  return rootNavigator.remove(route, result);
}

export function navigatorPopUntil(accepts: (route: AppRoute) => boolean): void {
  rootNavigator.popUntil(accepts);
}

/**
 * Closes everything above the first page.
 * @public
 */
export function popUntilRoot(): void {
  rootNavigator.popTo(1);
}

/** Back to the main or landing page. A dialog above it is not a place, and stays. */
export function popToRootRoute(): void {
  const atRoot = () => RouteTracker.isCurrent('/') || RouteTracker.isCurrent('auth');
  while (!atRoot() && rootNavigator.pop());
}
