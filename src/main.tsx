import { registerRootComponent } from 'expo';
import { installCrashHooks } from '@/services/installCrashHooks';
import { RootApp } from '@/shell/RootApp';
import { AppStart } from '@/shell/start/AppStart';
import { fetchLikelyScreen } from '@/shell/start/fetchLikelyScreen';
import { startUp } from './startUp';

const start = new AppStart(async () => {
  await startUp();
  await installCrashHooks();
});
void fetchLikelyScreen();

// Phones ask for the root view at once, so it is registered before start-up has ended and waits.
registerRootComponent(() => <RootApp start={start} />);
