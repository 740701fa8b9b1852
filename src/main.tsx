import { registerRootComponent } from 'expo';
import { installCrashHooks } from '@/services/installCrashHooks';
import { RootApp } from '@/shell/RootApp';
import { AppStart } from '@/shell/start/AppStart';
import { startUp } from './startUp';

const start = new AppStart(async () => {
  await startUp();
  await installCrashHooks();
});

// Phones ask for the root view at once, so it is registered before start-up has ended and waits.
registerRootComponent(() => <RootApp start={start} />);
