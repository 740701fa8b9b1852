import { AppState, type AppStateStatus, Platform } from 'react-native';

export type AppLifecycleState = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached';

const STATES: Partial<Record<AppStateStatus, AppLifecycleState>> = {
  active: 'resumed',
  inactive: 'inactive',
  background: 'paused',
};

export function onLifecycleChange(listener: (state: AppLifecycleState) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) =>
    listener(STATES[state] ?? 'hidden'),
  );
  return () => subscription.remove();
}

/** Whether nobody looks at the app. Whoever follows its changes from later on asks this first. */
export const isAppAway = (): boolean => AppState.currentState === 'background';

/** Settles once people open the app: phones also run it in the background, for a message alone. */
export async function untilOpened(): Promise<void> {
  // A browser loads a page also behind another one.
  if (Platform.OS === 'web' || !isAppAway()) return;
  await new Promise<void>((open) => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'background') return;
      subscription.remove();
      open();
    });
  });
}
