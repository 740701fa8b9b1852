/*
 * Runs the whole grid service against a fake clock and fake wires, so that minutes of pauses pass
 * at once and the tests play the server. `beforeEach` builds a new environment, whose functions
 * read `host` and `baseUrl` at each call; a test can thus change the site's answer midway. The
 * usual path is `startService`, which ends with a wire waiting to open, then `accept`, which opens
 * it and answers the joins. After that the tests end wires or move the clock, and look at `wires`
 * and `asked`.
 */
import { AppCancelTokenException } from '@/core/async';
import { attachLogPrinter, type LogRecord } from '@/core/logger';
import { FakeClock, FakeWire, settle } from '../testing';
import type { GridEnvironment } from './connection';
import { GridService, loadChatClient } from './service';

let clock: FakeClock;
let wires: FakeWire[];
let asked: string[];
let environment: GridEnvironment;
/**
 * What the site answers to a request for a host; an `Error` makes every request fail.
 */
let host: string | Error;

beforeEach(() => {
  // No chat client by default; the test that counts disposals fills in its own.
  loadChatClient.fill(async () => null);
  clock = new FakeClock();
  wires = [];
  asked = [];
  host = 'wss://grid.test';
  environment = {
    clock,
    // Makes the pauses exact: each failure adds 1000 + 500 = 1500 ms.
    random: () => 0.5,
    openTransport: (url, events) => {
      const wire = new FakeWire(url, events);
      wires.push(wire);
      return wire;
    },
    baseUrl: 'https://site.test/grid',
    appVersion: '1.2.3',
    send: async <T>(url: string) => {
      // Keeps just the path, such as `/host`, so that the order of requests is easy to compare.
      asked.push(url.replace(environment.baseUrl, ''));
      if (host instanceof Error) throw host;
      const data: unknown = url.endsWith('/host') ? host : { token: 'secret' };
      return { data: data as T, headers: {} };
    },
    readAuthToken: async () => 'session',
    signedInUserId: () => 7,
    isTimedOut: () => false,
  };
});

/**
 * The newest wire; after a restart the same call means another socket.
 */
const wire = () => wires.at(-1) as FakeWire;
const joins = () =>
  wire()
    .framesOf('phx_join')
    .map(([, , topic]) => topic);

/**
 * Moves the clock by 0 first, so that what happens without a pause measures 0. Then it goes in
 * steps of 500 ms, which hit multiples of 1500 exactly.
 */
async function timeUntil(happened: () => boolean) {
  const start = clock.now();
  await clock.advance(0);
  while (!happened()) await clock.advance(500);
  return clock.now() - start;
}

async function startService() {
  const service = new GridService(environment);
  service.createClients();
  // Lets the host and token requests finish. The wire exists afterwards but isn't open yet; if the
  // host is an error, there is none.
  await settle();
  return service;
}

async function accept(counts = {}) {
  wire().accept();
  // The first join is that of the notifications, since `GridClient` joins them before the
  // comments. The counts must go out under this join's own references.
  const [notifications] = wire().framesOf('phx_join');
  if (!notifications) throw new Error('Nobody joined.');
  const [joinRef, ref, topic] = notifications;
  wire().reply('phx_join');
  wire().say(joinRef, ref, topic, 'phx_reply', { status: 'ok', response: counts });
  await settle();
}

test('a new socket asks for its own host and token, joins both channels and brings the counts', async () => {
  const service = await startService();
  const coins: unknown[] = [];
  service.onBootstrap(({ coinBalance, newQuestIds }) => coins.push([coinBalance, newQuestIds]));
  const waited = service.whenBootstrapped(() => 'done');
  for (const coinBalance of [5, 6]) {
    expect(Object.fromEntries(new URL(wire().url).searchParams)).toEqual({
      vsn: '2.0.0',
      token: 'secret',
      qv_platform: 'app',
      qv_platform_version: '1.2.3',
      chat_member_watching_support: 'true',
    });
    expect(service.bootstrapped.peek()).toBe(false);
    await accept({ coinBalance, newQuestIds: [1, '2', 'x', null] });
    expect(joins()).toEqual(['notifications:7', 'comment']);
    expect(service.bootstrapped.peek()).toBe(true);
    wire().events.onEnd(1006);
    // Enough for both restarts: the first loss is followed by no pause, the second by one of 1500
    // ms.
    await clock.advance(1500);
  }
  expect(await waited).toBe('done');
  expect(coins).toEqual([
    [5, [1, 2]],
    [6, [1, 2]],
  ]);
  // Three pairs for two rounds, because the second loss opens a third socket.
  expect(asked).toEqual(['/host', '/token', '/host', '/token', '/host', '/token']);
});

test('late listeners are told the present counts, and never those of an earlier user', async () => {
  const service = await startService();
  const heard: string[] = [];
  const listen = (name: string) =>
    service.onBootstrap(({ coinBalance }) => heard.push(`${name} ${coinBalance}`));
  listen('early');
  await accept({ coinBalance: 5, activityUnreadCount: 2 });
  service.amendBootstrap(() => ({ coinBalance: 8 }));
  const stop = listen('late');
  // The amended balance reaches the late listener at once, while the early one isn't called again
  // for it.
  expect(heard).toEqual(['early 5', 'late 8']);

  for (const name of ['first', 'second']) {
    service.onNotificationEvent('wallet-updated', () => heard.push(name));
  }
  const [join] = wire().framesOf('phx_join');
  wire().say(join?.[0] ?? null, null, 'notifications:7', 'wallet-updated', {});
  expect(heard.slice(2)).toEqual(['first', 'second']);

  stop();
  service.teardown();
  listen('after');
  // Two counts and two wallet events; the listener added after the teardown has heard nothing.
  expect(heard).toHaveLength(4);
});

test('restarts come at once after a good socket, else in growing pauses', async () => {
  await startService();
  const waits: number[] = [];
  // How long each socket stays open before it ends; null is one that never opened.
  for (const openFor of [null, null, 5000, null, 30_000, 1000]) {
    if (openFor !== null) {
      wire().accept();
      await clock.advance(openFor);
    }
    const { length } = wires;
    wire().events.onEnd(1006);
    waits.push(await timeUntil(() => wires.length > length));
  }
  // The first loss costs no pause, then each adds 1500 ms. Being open for 5000 ms is too short to
  // count, so 3000 follows. After 30,000 ms the count starts over with 0, and the next loss waits
  // 1500 again.
  expect(waits).toEqual([0, 1500, 3000, 4500, 0, 1500]);
});

test('a site that does not answer is asked again in growing pauses, up to 30 s', async () => {
  host = new Error('no connection');
  await startService();
  const waits: number[] = [];
  for (let i = 0; i < 25; i++) {
    const { length } = asked;
    waits.push(await timeUntil(() => asked.length > length));
  }
  expect(waits.slice(0, 4)).toEqual([1500, 3000, 4500, 6000]);
  // The 20th pause is 20 × 1500 = 30,000 ms, and from there on they stop growing.
  expect(waits.slice(-3)).toEqual([30_000, 30_000, 30_000]);
});

test('a device that is online again tries at once, but seldom if its network comes and goes', async () => {
  host = new Error('no connection');
  const { connection } = await startService();
  // The first 19 pauses add up to 285 s, so the last attempt is 15 s old and the next is 15 s
  // away. That is past the 10 s within which a network change is ignored.
  await clock.advance(300_000);
  let { length } = asked;
  connection.onNetworkChanged();
  await settle();
  expect(asked.length).toBe(length + 1);

  ({ length } = asked);
  for (let second = 0; second < 60; second++) {
    connection.onNetworkChanged();
    await clock.advance(1000);
  }
  // A change starts over every 10 s at the earliest, and each start asks at 0, 1.5, 4.5 and 9 s.
  // The first start was counted before, which leaves 3 + 5 × 4 = 23 requests.
  expect(asked.length - length).toBeLessThan(25);
  host = 'wss://grid.test';
  await clock.advance(10_000);
  expect(wires).toHaveLength(1);
});

test('in another network a dead socket is given up soon, and a living one stays', async () => {
  const { connection } = await startService();
  await accept();
  // `closedWith` stays null until the app itself closes the wire.
  const isGivenUp = () => wires[0]?.closedWith !== null;
  for (let change = 0; change < 20; change++) {
    connection.onNetworkChanged();
    await clock.advance(1000);
    wire().reply('heartbeat');
  }
  expect(isGivenUp()).toBe(false);
  // The 20 changes may ask for about one heartbeat each, but must not pile up more.
  expect(wire().framesOf('heartbeat').length).toBeLessThan(25);

  // Further changes don't put it off.
  for (let second = 0; second < 10; second++) {
    connection.onNetworkChanged();
    await clock.advance(1000);
  }
  expect(isGivenUp()).toBe(true);
  await clock.advance(0);
  // The replacement comes without a pause, as this is the first loss since connecting.
  expect(wires).toHaveLength(2);

  // What was answered before the change says nothing about the new network.
  wire().events.onOpen();
  await clock.advance(100);
  connection.onNetworkChanged();
  wire().reply('heartbeat');
  await clock.advance(10_000);
  expect(wires[1]?.closedWith).toEqual([1000, 'heartbeat timeout']);
});

test.each([
  ['wss://grid.test', 'https://site.test/grid', true],
  ['ws://grid.test', 'https://site.test/grid', false],
  ['ws://127.0.0.1:8090', 'http://127.0.0.1:8090/grid', true],
  ['http://grid.test', 'http://127.0.0.1:8090/grid', false],
])('the token goes to %s when the site is %s: %s', async (offered, baseUrl, isTrusted) => {
  host = offered;
  environment.baseUrl = baseUrl;
  const logged: LogRecord[] = [];
  // Collects all log records of the start, to show below that the token appears in none of them.
  attachLogPrinter((record) => logged.push(record));
  await startService();
  attachLogPrinter(null);
  // With a host that is turned down, the token isn't even requested, and no wire is opened.
  expect(asked.includes('/token')).toBe(isTrusted);
  expect(wires).toHaveLength(isTrusted ? 1 : 0);
  expect(JSON.stringify(logged)).not.toContain('secret');
});

test.each([
  ['nobody is signed in', { signedInUserId: () => null }],
  ['the session is gone', { readAuthToken: async () => '' }],
  ['the account is shut out for a time', { isTimedOut: () => true }],
])('does not connect when %s', async (_, change) => {
  Object.assign(environment, change);
  await startService();
  // An idle clock shows that no retry is pending: these cases end the attempt without an error, so
  // there is nothing to repeat.
  expect([asked, clock.isIdle]).toEqual([[], true]);
});

test('in a browser the signed-in user is enough, since the cookie holds the session', async () => {
  // Null means that a cookie speaks for the user, unlike the empty text above, which stops the
  // connection.
  environment.readAuthToken = async () => null;
  await startService();
  expect(wires).toHaveLength(1);
});

test.each(['host request', 'pause', 'socket', 'join', 'use'])(
  'signing out during the %s ends everything',
  async (moment) => {
    if (moment === 'pause') host = new Error('no connection');
    const service = new GridService(environment);
    const tasks = [
      service.whenBootstrapped(() => 'never'),
      service.connection.whenConnected(() => 'never'),
    ].map((task) => task.catch((error: unknown) => error));
    service.createClients();
    // Without this wait, the teardown meets the first request while it is still under way.
    if (moment !== 'host request') await settle();
    if (moment === 'join') wire().accept();
    if (moment === 'use') await accept();
    service.teardown();
    const { length } = asked;
    // Four times the longest pause, so that any timer left behind would have fired.
    await clock.advance(120_000);
    expect([clock.isIdle, asked.length, service.connection.connected.peek()]).toEqual([
      true,
      length,
      false,
    ]);
    if (wires.length > 0) expect(wire().closedWith).not.toBeNull();
    const outcomes = await Promise.all(tasks);
    // In use, the bootstrap had arrived and the task had already run. The task for the connection
    // isn't checked, since it runs as soon as the socket opens.
    if (moment !== 'use') expect(outcomes[0]).toBeInstanceOf(AppCancelTokenException);
  },
);

test('holds no socket in the background, and has all back on return', async () => {
  const service = await startService();
  service.onForeground();
  await accept();
  service.onBackground();
  // A second call in the background must change nothing.
  service.onBackground();
  expect(wire().closedWith).not.toBeNull();
  expect(service.bootstrapped.peek()).toBe(false);
  await clock.advance(600_000);
  // Ten minutes on there is still just the first wire, and no timer waits.
  expect([wires.length, clock.isIdle]).toEqual([1, true]);
  service.onForeground();
  await settle();
  await accept();
  expect([wires.length, joins(), service.bootstrapped.peek()]).toEqual([
    2,
    ['notifications:7', 'comment'],
    true,
  ]);
});

test('comments stay watched while anybody looks, also over a lost connection', async () => {
  const service = await startService();
  const target = { resource: 'Game', resourceId: 3, parentCommentId: 0 };
  const watched = () =>
    wire()
      .sent.slice(3)
      .map(([, , , event]) => event);
  // Followed before the socket is open, so it is sent only once the comment channel has joined.
  service.followComment(target);
  await accept();
  // An equal copy counts as a second view of the same target, and sends nothing.
  service.followComment({ ...target });
  expect(watched()).toEqual(['follow_comment']);
  // One view is left, so the site isn't told, and the next socket follows the target again.
  service.unfollowComment(target);
  wire().events.onEnd();
  await clock.advance(0);
  await accept();
  expect(watched()).toEqual(['follow_comment']);
  expect(wire().sent.at(-1)?.[4]).toEqual({
    resource: 'Game',
    resource_id: 3,
    parent_comment_id: 0,
  });
  service.unfollowComment(target);
  expect(watched()).toEqual(['follow_comment', 'unfollow_comment']);
});

test('clients left over from an earlier sign-in end when new ones are made', async () => {
  const disposed: number[] = [];
  let made = 0;
  const service = new GridService(environment);
  // The loader yields a function that makes the client; numbering the clients shows which one was
  // disposed.
  loadChatClient.fill(async () => () => {
    const id = ++made;
    return { dispose: () => disposed.push(id) };
  });
  service.createClients();
  await settle();
  service.createClients();
  await settle();
  // Only the first client is disposed, and the first wire is closed by the app.
  expect([disposed, wires[0]?.closedWith]).toEqual([[1], [1000, undefined]]);
  await accept();
  // Clients left over would have joined their channels here as well, and the topics would appear
  // twice.
  expect(joins()).toEqual(['notifications:7', 'comment']);
});

test('a push is answered within 10 s of its call, whatever becomes of the connection', async () => {
  const service = await startService();
  await accept();
  const channel = service.gridClient?.notificationChannel;
  if (!channel) throw new Error('There is no channel.');
  // Turns a failure into its message, so that answers and errors are compared alike.
  const outcome = (push: Promise<unknown>) => push.catch((error: Error) => error.message);
  const replied = outcome(channel.pushAndWait('a'));
  wire().reply('a', 'ok', { done: true });
  expect(await replied).toEqual({ status: 'ok', response: { done: true } });
  const refused = outcome(channel.pushAndWait('b'));
  wire().reply('b', 'error', { reason: 'no' });
  expect(await refused).toBe('The push was not accepted (error).');
  const silent = outcome(channel.pushAndWait('c'));
  await clock.advance(10_000);
  expect(await silent).toBe('The push was not accepted (timeout).');
  const lost = outcome(channel.pushAndWait('d'));
  wire().events.onEnd();
  // The loss answers the push at once; the clock isn't moved for it.
  expect(await lost).toBe('The push was not accepted (lost).');
  // The test still holds the channel of the lost socket, where a new push fails without waiting
  // for the 10 s.
  expect(await outcome(channel.pushAndWait('e'))).toBe("Can't push event on a closed channel");
});
