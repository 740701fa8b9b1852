import { findWorkletFaults } from './device/worklets';
import { enterPassword, findText, removeApp, site, startApp } from './phone';
import { walkThroughApp } from './walkThroughApp';

walkThroughApp({ hasFirebase: true });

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

test('animations call nothing that phones keep from them', () => {
  expect(findWorkletFaults()).toEqual([]);
});
