/*
 * Runs the phone app under Jest against a played phone and site, once with a Firebase project and
 * once without. The tests of a round build on each other and need their order: the first signs in,
 * the walks use that session, and the later ones sign out, come in through Google and remove the
 * app. The last two tests stand apart from the rounds.
 */
import { readdirSync } from 'node:fs';
import { findWorkletFaults } from './device/worklets';
import {
  enterPassword,
  find,
  findText,
  names,
  quitApp,
  removeApp,
  signIn,
  signOut,
  site,
  startApp,
  tap,
  until,
} from './phone';

/**
 * Each file exports `paths`, an object of walks by name, which becomes pairs of name and walk.
 * They are read while the file loads, because `test.each` needs its table before any test runs.
 */
const paths = readdirSync(`${__dirname}/paths`).flatMap((file) =>
  Object.entries<() => Promise<void>>(require(`./paths/${file}`).paths),
);

describe.each([
  ['with', true],
  ['without', false],
])('built %s a Firebase project', (_, hasFirebase) => {
  test('the app opens, and a member signs in', async () => {
    site.site.reset();
    await startApp({ hasFirebase });
    await signIn();
  });

  test.each(paths)('%s', (_name, walk) => walk());

  test('the app opens with a link while signed in, and a member signs out', async () => {
    site.site.faults = [{ match: '/mobile/feature', delayMs: 1000, times: 1 }];
    await quitApp();
    // Emptied after the app has quit, so that a request for the feed can only come from the new
    // start.
    site.site.requests.length = 0;
    await startApp({ hasFirebase, link: `http://127.0.0.1:${site.port}/@sable` });
    await until('a request for the feed', () =>
      site.site.requests.some(({ path }) => path.includes('/posts/for-you')),
    );
    expect(names('Loading')).toHaveLength(1);
    await find('@sable, copy username');
    await until('the live connection', () => site.connections.size === 1);
    await signOut();
    await until('the end of the connection', () => site.connections.size === 0);
  });

  test('somebody whom Google knows comes in without a password', async () => {
    await tap('Continue with Google');
    await tap('Skip');
    await find(/^Open menu/);
  });

  test('an app that was removed and installed again knows nobody', async () => {
    await removeApp();
    await startApp({ hasFirebase });
    await find('Log in');
  });
});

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
  // The second start finds the member signed in, so the same message leads to the quest without a
  // password.
  await startApp({ push });
  await findText(quest?.title ?? 'a quest');
});

test('animations call nothing that phones keep from them', () => {
  expect(findWorkletFaults()).toEqual([]);
});
