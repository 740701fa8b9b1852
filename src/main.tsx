import { untilOpened } from '@/platform/lifecycle';
import { answerPushInBackground } from '@/platform/push';
import { installCrashHooks } from '@/services/installCrashHooks';
import { RootApp } from '@/shell/RootApp';
import { AppStart } from '@/shell/start/AppStart';
import { askAhead, fetchLikelyScreen } from '@/shell/start/fetchLikelyScreen';
import { showApp } from '@/shell/start/showApp';
import { startUp } from './startUp';

// The system may run the app for a message alone, with no view and no service.
answerPushInBackground(async (message) => {
  await (await import('@/services/messaging/pushBackgroundHandler')).pushBackgroundHandler(message);
});

// The site answers while phones still run the rest of the app.
const asked = untilOpened().then(askAhead);
const start = new AppStart(async () => {
  await asked;
  await startUp();
  await installCrashHooks();
});
void asked.then(fetchLikelyScreen);

void showApp(() => <RootApp start={start} />, start.ready);
