import { untilOpened } from '@/platform/lifecycle';
import { answerPushInBackground } from '@/platform/push';
import { installCrashHooks } from '@/services/installCrashHooks';
import { RootApp } from '@/shell/RootApp';
import { AppStart } from '@/shell/start/AppStart';
import { fetchLikelyScreen } from '@/shell/start/fetchLikelyScreen';
import { showApp } from '@/shell/start/showApp';
import { startUp } from './startUp';

// The system may run the app for a message alone, with no view and no service.
answerPushInBackground(async (message) => {
  await (await import('@/services/messaging/pushBackgroundHandler')).pushBackgroundHandler(message);
});

const opened = untilOpened();
const start = new AppStart(async () => {
  await opened;
  await startUp();
  await installCrashHooks();
});
void opened.then(fetchLikelyScreen);

void showApp(() => <RootApp start={start} />, start.ready);
