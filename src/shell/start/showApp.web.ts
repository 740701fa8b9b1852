import { registerRootComponent } from 'expo';
import type { ComponentType } from 'react';
import { rootNavigator } from '@/routes/RouteNavigator';
import { rootRoute } from '@/routes/startRoutes';
import { fetchLikelyScreen } from './fetchLikelyScreen';

/**
 * The page itself shows that the app is starting, and strangers who come back their first screen
 * (`public/index.html`), so nothing is drawn before it is known what comes first. Where that is the
 * main page alone, its code is awaited too: until then the app would draw the same wait once more.
 */
export async function showApp(App: ComponentType, ready: Promise<void>): Promise<void> {
  await ready;
  const isMainPage = rootNavigator.current?.name === rootRoute.name;
  if (isMainPage && location.pathname === '/') await fetchLikelyScreen();
  registerRootComponent(App);
}
