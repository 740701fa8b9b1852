import { Suspense, use, useEffect } from 'react';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { AppFrame } from './AppFrame';
import { AppNavigator } from './AppNavigator';
import type { AppStart } from './start/AppStart';
import { OfflineStartView } from './start/OfflineStartView';
import { LoadingStartView } from './start/StartViews';

/** Waits for the services, then for what the site says, and then shows what is open. */
export const RootApp = ({ start }: { start: Promise<AppStart> }) => (
  <AppFrame>
    <Suspense fallback={<LoadingStartView />}>
      <StartedApp start={start} />
    </Suspense>
  </AppFrame>
);

function StartedApp({ start: starting }: { start: Promise<AppStart> }) {
  const start = use(starting);
  const state = useRefValue(start.state);
  if (state === 'loading') return <LoadingStartView />;
  return (
    <AppThemeBuilder followAppTheme>
      {state === 'offline' ? (
        <OfflineStartView onRetry={start.retry} />
      ) : (
        <OpenApp onFirstScreen={start.onFirstScreen} />
      )}
    </AppThemeBuilder>
  );
}

function OpenApp({ onFirstScreen }: { onFirstScreen: () => void }) {
  useEffect(onFirstScreen, [onFirstScreen]);
  return <AppNavigator />;
}
