import { registerRootComponent } from 'expo';
import type { ComponentType } from 'react';

/**
 * The page itself shows that the app is starting, and strangers who come back their first screen
 * (`public/index.html`), so nothing is drawn before it is known what comes first.
 */
export async function showApp(App: ComponentType, ready: Promise<void>): Promise<void> {
  await ready;
  registerRootComponent(App);
}
