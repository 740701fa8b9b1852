import { useEffect } from 'react';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { AppFrame } from './AppFrame';
import { AppNavigator } from './AppNavigator';
import type { AppStart } from './start/AppStart';
import { OfflineStartView } from './start/OfflineStartView';
import { LoadingStartView } from './start/StartViews';

/** Waits for the services and for what the site says, and then shows what is open. */
export const RootApp = ({ start }: { start: AppStart }) => (
  <AppFrame>
    <StartedApp start={start} />
  </AppFrame>
);

function StartedApp({ start }: { start: AppStart }) {
  const state = useRefValue(start.state);
  if (state === 'loading') return <LoadingStartView />;
  return (
    <AppThemeBuilder followAppTheme>
      {state === 'open' ? (
        <OpenApp onFirstScreen={start.onFirstScreen} />
      ) : (
        <OfflineStartView isRefused={state === 'refused'} onRetry={start.retry} />
      )}
    </AppThemeBuilder>
  );
}

function OpenApp({ onFirstScreen }: { onFirstScreen: () => void }) {
  useEffect(onFirstScreen, [onFirstScreen]);
  return <AppNavigator />;
}
