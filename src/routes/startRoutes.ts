import { defineRoute, type RouteDefinition } from './defineRoute';
import { replaceStackWithRoute } from './pushRoute';

/** Pages that take the place of everything else, without a transition. */
const defineStartRoute = (name: string): RouteDefinition<undefined> =>
  defineRoute(name, { transition: 'noTransition' });

/** The main page, and which of its tabs is open. */
export const rootRoute = defineRoute<{ tab?: string } | undefined>('/', {
  transition: 'noTransition',
  paths: ['/'],
  toAddress: (args) => ({ tab: args?.tab }),
});
export const authRoute = defineStartRoute('auth');
export const outdatedRoute = defineStartRoute('outdated');
export const timeoutRoute = defineStartRoute('timeout');

export const replaceWithRootRoute = () => replaceStackWithRoute(rootRoute);
export const redirectToAuth = () => replaceStackWithRoute(authRoute);
export const redirectToOutdated = () => replaceStackWithRoute(outdatedRoute);
export const redirectToTimeout = () => replaceStackWithRoute(timeoutRoute);
