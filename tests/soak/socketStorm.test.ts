/** @jest-environment node */
import { setTimeout as sleep } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import type { apiSend } from '@/core/http';
import { GridService } from '@/realtime/grid/service';
import { openWebSocket } from '@/realtime/phoenix/transport';
import { startSite } from '../../demo-site/testClient.ts';
import { standingOf } from '../../demo-site/world/standings.ts';
import { seededRandom } from '../seededRandom';
import { FastClock } from './fastClock';
import { NamelessSocket } from './NamelessSocket';

const SECONDS = Number(process.env.SOAK_SECONDS ?? 30);
/**
 * Repeats the draws of a run, though not its exact timing, which depends on real connections.
 */
const SEED = Number(process.env.SOAK_SEED ?? Math.floor(Math.random() * 1e9));
/** At least so many, however short the storm is asked to be. */
const TROUBLES = 200;
/**
 * Thirty real seconds become up to 75 minutes on the client's clock.
 */
const SPEED = 150;
const USER_ID = 1;

const random = seededRandom(SEED);
const upTo = (limit: number) => Math.floor(random() * limit);

let site: Awaited<ReturnType<typeof startSite>>;

beforeAll(async () => {
  global.WebSocket = NamelessSocket as unknown as typeof global.WebSocket;
  site = await startSite();
  await site.signIn('demo');
});

afterAll(() => site.close());

/**
 * Uses the session signed in above. The race lets the client's abort end a request that the site
 * is still holding back.
 */
const send = (async (url: string, { data, signal }: { data?: unknown; signal?: AbortSignal }) => {
  const { status, body } = await Promise.race([
    site.send(url.slice('http://site'.length), data),
    new Promise<never>((_, reject) => signal?.addEventListener('abort', reject)),
  ]);
  if (status !== 200) throw new Error(`The site answers ${status}.`);
  return { data: body, headers: {} };
}) as unknown as typeof apiSend;

function startClient() {
  const clock = new FastClock(SPEED);
  const service = new GridService({
    clock,
    random: Math.random,
    openTransport: openWebSocket,
    baseUrl: 'http://site/grid',
    appVersion: '1.0.0',
    send,
    readAuthToken: async () => null,
    signedInUserId: () => USER_ID,
    isTimedOut: () => false,
  });
  // Stands for the badges on the screen. Each bootstrap overwrites both numbers, which makes up
  // for events missed while disconnected.
  const seen = { coins: 0, notifications: 0 };
  service.onBootstrap(({ coinBalance, notificationUnreadCount }) => {
    seen.coins = coinBalance ?? 0;
    seen.notifications = notificationUnreadCount;
  });
  // This event carries the whole balance, so receiving it twice does no harm. The one below only
  // counts up, so a lost or repeated event leaves a wrong number until the next bootstrap.
  service.onNotificationEvent('wallet-updated', (payload) => {
    seen.coins = payload.available_balance as number;
  });
  service.onNotificationEvent('new-notification', () => {
    seen.notifications++;
  });
  // Comes after the listeners are attached, so that they hear the first bootstrap too.
  service.createClients();
  return { clock, service, seen };
}

const tell = (event: string, payload = {}) =>
  site.site.events.emit('message', { topic: `notifications:${USER_ID}`, event, payload });

/** Things that happen on the site and change what the badges and balances show. */
function somethingHappens() {
  // The standing changes before the event goes out, so a client that misses the event can still
  // find the new value when it bootstraps.
  const standing = standingOf(site.site.world, USER_ID);
  if (random() < 0.5) {
    standing.coinBalance = upTo(10_000);
    tell('wallet-updated', { identifier: 'coins', available_balance: standing.coinBalance });
  } else {
    standing.notificationUnreadCount++;
    tell('new-notification');
  }
}

/**
 * Functions, so that counts and delays are drawn anew for each fault.
 */
const troubles = [
  () => ({ match: 'socket', socket: 'cut' as const, times: 1 + upTo(2) }),
  () => ({ match: 'socket', socket: 'silence' as const, times: 1 + upTo(2) }),
  () => ({ match: 'socket', status: 503, times: 1 + upTo(3) }),
  () => ({ match: 'socket', delayMs: upTo(600) }),
  () => ({ match: '/grid/host', status: 500, times: 1 + upTo(2) }),
  () => ({ match: '/grid/token', delayMs: upTo(300), times: 1 }),
];

/**
 * Returns quietly when time runs out. Callers that need the condition have to check it themselves.
 */
async function until(isSo: () => boolean, limitMs: number) {
  const end = performance.now() + limitMs;
  while (!isSo() && performance.now() < end) await sleep(5);
}

/** Connected once, joined once to each topic, knowing what the site knows, waiting for no reply. */
async function expectAllWell({ clock, seen }: ReturnType<typeof startClient>) {
  // Read once, since nothing changes on the site while this check is awaited.
  const { coinBalance, notificationUnreadCount } = standingOf(site.site.world, USER_ID);
  const wanted = {
    seen: { coins: coinBalance, notifications: notificationUnreadCount },
    topics: [['comment', `notifications:${USER_ID}`]],
    // The next heartbeat.
    timers: 1,
  };
  // Built anew for each look, because connections, topics and timers change while the client
  // recovers. A second connection would add another list of topics, and a forgotten reply another
  // timer.
  const actual = () => ({
    seen,
    topics: [...site.connections].map(({ topics }) => [...topics].sort()),
    timers: clock.timers.size,
  });
  await until(() => isDeepStrictEqual(actual(), wanted), 20_000);
  // Repeats the comparison after the wait, so that a timeout shows what differs.
  expect(actual()).toEqual(wanted);
}

test(
  `after every gust of a storm the app knows what the site knows (seed ${SEED})`,
  async () => {
    const client = startClient();
    const pushes: Promise<unknown>[] = [];
    const end = performance.now() + SECONDS * 1000;
    // Ends only when both the number of troubles and the time have been reached.
    for (let count = 0; count < TROUBLES || performance.now() < end; count++) {
      const makeFault = troubles[upTo(troubles.length)];
      site.site.faults = makeFault ? [makeFault()] : [];
      site.site.events.emit('faults');
      for (let i = upTo(5); i > 0; i--) somethingHappens();
      const channel = client.service.gridClient?.notificationChannel;
      // A push may fail when the connection breaks, hence the catch, but it may not stay open
      // forever. The promises are kept to check that at the end.
      if (channel) pushes.push(channel.pushAndWait('view-notifications').catch(() => {}));
      // Phones also tell of another network, whether the connection has suffered or not.
      if (random() < 0.3) client.service.connection.onNetworkChanged();
      await sleep(upTo(30));
      // Most troubles hit a connection that stands, some hit one that is just coming back.
      if (random() < 0.2) continue;
      // Rounds that get here give the client a chance to recover. The others leave their fault
      // standing until the next one replaces it.
      site.site.faults = [];
      // The full check runs in a fifth of these rounds. The rest wait at most a second for the
      // bootstrap and go on even without it.
      if (random() < 0.2) await expectAllWell(client);
      else await until(() => client.service.bootstrapped.peek(), 1000);
    }
    site.site.faults = [];
    await expectAllWell(client);
    // A push that never settles would hold the test here until its time limit.
    await Promise.all(pushes);
    client.service.teardown();
    // The one timer left in a healthy client is the heartbeat, and teardown has to cancel that as
    // well.
    expect(client.clock.timers.size).toBe(0);
  },
  (SECONDS + 120) * 1000,
);
