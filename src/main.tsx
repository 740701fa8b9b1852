import { registerRootComponent } from 'expo';
import { answerPushInBackground } from '@/platform/push';
import { installCrashHooks } from '@/services/installCrashHooks';
import { RootApp } from '@/shell/RootApp';
import { AppStart } from '@/shell/start/AppStart';
import { fetchLikelyScreen } from '@/shell/start/fetchLikelyScreen';
import { startUp } from './startUp';

// The system may run the app for a message alone, with no view and no service.
answerPushInBackground(async (message) => {
  await (await import('@/services/messaging/pushBackgroundHandler')).pushBackgroundHandler(message);
});

const start = new AppStart(async () => {
  await startUp();
  await installCrashHooks();
});
void fetchLikelyScreen();

// Phones ask for the root view at once, so it is registered before start-up has ended and waits.
registerRootComponent(() => <RootApp start={start} />);
