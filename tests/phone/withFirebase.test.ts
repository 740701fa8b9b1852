import { findWorkletFaults } from './device/worklets';
import {
  comeToApp,
  enterPassword,
  find,
  findText,
  quitApp,
  removeApp,
  site,
  startApp,
} from './phone';
import { walkThroughApp } from './walkThroughApp';

walkThroughApp({ hasFirebase: true, times: 2 });

test('a tapped message opens the app at what it tells of, for strangers after they signed in', async () => {
  const { quests } = site.site.world;
  const [quest] = quests.values();
  const push = {
    messageId: 'launching',
    data: { type: 'questNotification', questId: String(quest?.id), actionType: 'new-quest' },
  };
  await removeApp();
  await startApp({ push });
  await enterPassword();
  await findText(quest?.title ?? 'a quest');
  await startApp({ push });
  await findText(quest?.title ?? 'a quest');
});

test('an app that the system runs for a message asks the site nothing before somebody opens it', async () => {
  const pause = () => new Promise((done) => setTimeout(done, 500));
  await quitApp();
  // Lets requests of the last start arrive, so that they don't count for this one.
  await pause();
  site.site.requests.length = 0;
  await startApp({ isAway: true });
  await pause();
  expect(site.site.requests).toEqual([]);
  await comeToApp();
  await find(/^Open menu/);
});

test('animations call nothing that phones keep from them', () => {
  expect(findWorkletFaults()).toEqual([]);
});
