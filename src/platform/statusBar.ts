import { StatusBar, setStatusBarHidden, setStatusBarStyle } from 'expo-status-bar';
import { useSyncExternalStore } from 'react';

interface StatusBarLook {
  statusBarStyle: 'light' | 'dark';
  statusBarHidden: boolean;
}

let look: StatusBarLook = { statusBarStyle: 'light', statusBarHidden: false };
const listeners = new Set<() => void>();

export function styleStatusBar(change: Partial<StatusBarLook>): void {
  look = { ...look, ...change };
  // Unfolded, an iPhone would lay its clock over the right edge of each page.
  StatusBar.setVerticalBarBehaviorIOS('disabled');
  if (change.statusBarStyle) setStatusBarStyle(change.statusBarStyle);
  if (change.statusBarHidden !== undefined) setStatusBarHidden(change.statusBarHidden, 'fade');
  for (const tell of listeners) tell();
}

function listen(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** iPhones ask the page on top, whatever was set for the whole app. */
export const useStatusBarLook = (): StatusBarLook => useSyncExternalStore(listen, () => look);
