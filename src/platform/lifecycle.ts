import { AppState, type AppStateStatus } from 'react-native';

export type AppLifecycleState = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached';

const STATES: Partial<Record<AppStateStatus, AppLifecycleState>> = {
  active: 'resumed',
  inactive: 'inactive',
  background: 'paused',
};

export function onLifecycleChange(hear: (state: AppLifecycleState) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) =>
    hear(STATES[state] ?? 'hidden'),
  );
  return () => subscription.remove();
}
