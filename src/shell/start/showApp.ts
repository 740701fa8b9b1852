import { registerRootComponent } from 'expo';
import type { ComponentType } from 'react';
import { keepTextsWhileAway } from '@/services/unsent/textsWhileAway';

/** Phones ask for the root view at once, so it is registered before start-up has ended and waits. */
export function showApp(App: ComponentType, _ready: Promise<void>): void {
  keepTextsWhileAway();
  registerRootComponent(App);
}
