/** @jest-environment node */
import { setTimeout as sleep } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import type { apiSend } from '@/core/http';
import { openWebSocket } from '@/realtime/phoenix/transport';
import { startSite } from '../../demo-site/testClient.ts';
import { openRoom } from '../../demo-site/world/chat.ts';
import { seededRandom } from '../seededRandom';
import { FastClock } from './fastClock';
import { NamelessSocket } from './NamelessSocket';

const SECONDS = Number(process.env.SOAK_SECONDS ?? 30);
/**
 * The test's name shows the seed, so a failed run's draws can be repeated through SOAK_SEED. Real
 * timing and the Math.random given to the service still vary between runs.
 */
const SEED = Number(process.env.SOAK_SEED ?? Math.floor(Math.random() * 1e9));
const SPEED = 100;
const people = { demo: 1, creator: 3 } as const;
type Name = keyof typeof people;

const random = seededRandom(SEED);
/**
 * A whole number from 0 to limit - 1, so 1 + upTo(2) is 1 or 2.
 */
const upTo = (limit: number) => Math.floor(random() * limit);

let site: Awaited<ReturnType<typeof startSite>>;

beforeAll(async () => {
  global.WebSocket = NamelessSocket as unknown as typeof global.WebSocket;
  site = await startSite();
});

afterAll(() => site.close());

async function enter(name: Name, roomId: number) {
  const login = { username: name, password: `${name}-pass` };
  // A session of their own.
  const { headers } = await site.send('/site-api/web/auth/login', login, { cookie: '' });
  // Keeps the name and value of the first cookie and drops its attributes: "a=b; Path=/" becomes
  // "a=b".
  const cookie = headers['set-cookie']?.[0]?.split(';')[0] ?? '';
  // Takes the place of the app's own sending. The race makes an aborted request reject at once,
  // though the site may still carry it out.
  const send = (async (url: string, { data, signal }: { data?: unknown; signal?: AbortSignal }) => {
    const { status, body } = await Promise.race([
      site.send(url.slice('http://site'.length), data, { cookie }),
      new Promise<never>((_, reject) => signal?.addEventListener('abort', reject)),
    ]);
    // Faults with another status have to reach the service as failures, not as data.
    if (status !== 200) throw new Error(`The site answers ${status}.`);
    return { data: body, headers: {} };
  }) as unknown as typeof apiSend;
  let person: ReturnType<typeof import('./chatPerson').enterRoom> | undefined;
  // The callback runs synchronously, hence require instead of import, and the result leaves
  // through the outer variable. Each person gets a module registry of their own, and with it their
  // own services and current user.
  jest.isolateModules(() => {
    const { enterRoom } = require('./chatPerson') as typeof import('./chatPerson');
    person = enterRoom(people[name], roomId, {
      clock: new FastClock(SPEED),
      random: Math.random,
      openTransport: openWebSocket,
      baseUrl: 'http://site/grid',
      appVersion: '1.0.0',
      send,
      readAuthToken: async () => null,
      signedInUserId: () => people[name],
      isTimedOut: () => false,
    });
  });
  if (!person) throw new Error('Nobody came.');
  return { ...person, userId: people[name], written: [] as string[] };
}
type Person = Awaited<ReturnType<typeof enter>>;

const both: Person[] = [];
// Also after a failure, or else their connections would keep the site from closing.
afterEach(() => {
  // splice(0) empties the list while handing out its people, so nobody is torn down twice.
  for (const { service } of both.splice(0)) service.teardown();
});

/**
 * Functions rather than objects, so that each use draws its numbers anew.
 */
const troubles = [
  () => ({ match: 'socket', socket: 'cut' as const, times: 1 + upTo(2) }),
  () => ({ match: 'socket', socket: 'silence' as const, times: 1 + upTo(2) }),
  () => ({ match: 'socket', delayMs: upTo(300) }),
  () => ({ match: '/grid/host', status: 500, times: 1 }),
];

/** Many say the same, so that only their order tells which is which. */
const contentOf = (words: string) =>
  JSON.stringify({
    version: '1.0.0',
    createdOn: 0,
    context: 'chat-message',
    content: [{ type: 'paragraph', attrs: {}, content: [{ type: 'text', text: words }] }],
    hydration: [],
  });

function doSomething(person: Person) {
  // Seven in ten actions write, one retries, one scrolls, and the last tenth is shared by going to
  // the background and coming back.
  const dice = random();
  if (dice < 0.7) {
    const words = random() < 0.6 ? ['ok', 'ha'][upTo(2)] : `line ${upTo(1e6)}`;
    // Only what write accepted is recorded, since the final count expects each recorded text to
    // turn up somewhere.
    if (words && person.write(contentOf(words))) person.written.push(words);
  } else if (dice < 0.8) person.retryAll();
  else if (dice < 0.9) person.read(random() < 0.5);
  else if (dice < 0.95) person.service.onBackground();
  else person.service.onForeground();
}

const wordsOf = (content: unknown) => {
  const text = typeof content === 'string' ? content : JSON.stringify(content);
  // In "type":"text","text":"ok" the first "text" is followed by a comma, so the match begins at
  // the second and yields ok. It ends at the next quote, which is enough because the words drawn
  // here contain none.
  return /"text":"([^"]*)"/.exec(text)?.[1] ?? '';
};

test(
  `two who write through a storm both end with what the site has (seed ${SEED})`,
  async () => {
    const room = openRoom(site.site.world, {
      type: 'closed_group',
      owner_id: people.demo,
      members: new Set(Object.values(people)),
    });
    both.push(await enter('demo', room.id), await enter('creator', room.id));
    const end = performance.now() + SECONDS * 1000;
    while (performance.now() < end) {
      // In about a third of the rounds one fault replaces those of the round before, otherwise
      // they are cleared. flat turns a single fault into a list and the empty fallback into no
      // faults.
      site.site.faults = random() < 0.3 ? [troubles[upTo(troubles.length)]?.() ?? []].flat() : [];
      site.site.events.emit('faults');
      // Each person does nothing to three things per round, without waiting for any of them to
      // finish.
      for (const person of both) for (let i = upTo(4); i > 0; i--) doSomething(person);
      await sleep(upTo(60));
    }
    site.site.faults = [];

    const fateOf = ({ userId, written, failed, messageIds }: Person) => {
      // Counted by author, because both people write the same few words.
      const arrived = room.messages.filter(({ user_id }) => user_id === userId);
      const unsent = failed();
      const known = messageIds();
      // Sorting makes the comparison one of counts. If ha, ok, ok were written, two ok on the site
      // and a failed ha match, while a third ok on the site would be a duplicate and a missing one
      // a loss. With nothing known, slice(-0) returns the whole room, so an empty list matches
      // only an empty room.
      return {
        // Each that was written is on the site once, or stands there as failed.
        written: written.toSorted(),
        fates: [
          ...arrived.map(({ content }) => wordsOf(content)),
          ...unsent.map(({ content }) => wordsOf(content)),
        ].toSorted(),
        isSettled: unsent.every(({ isMarked }) => isMarked),
        // In the site's order, each once, up to the newest.
        known,
        onSite: room.messages.slice(-known.length).map(({ id }) => id),
        isEnough: known.length >= Math.min(40, room.messages.length),
      };
    };
    // Arrival, order and completeness have to hold at the same moment, as a message may still be
    // moving from outgoing to arrived between two looks.
    const isWell = ({
      written,
      fates,
      isSettled,
      known,
      onSite,
      isEnough,
    }: ReturnType<typeof fateOf>) =>
      isSettled && isEnough && isDeepStrictEqual([written, known], [fates, onSite]);
    for (const person of both) {
      // The storm may have ended with this person in the background.
      person.service.onForeground();
      const limit = performance.now() + 20_000;
      while (performance.now() < limit) {
        // Repeated in each attempt, since a person who is not yet back in the room ignores both
        // calls.
        person.read(false);
        person.retryAll();
        if (person.isInRoom() && isWell(fateOf(person))) break;
        await sleep(20);
      }
      // Taken again after the loop, so that when time runs out the expectations show which part
      // differs.
      const fate = fateOf(person);
      expect(fate.fates).toEqual(fate.written);
      expect(fate.known).toEqual(fate.onSite);
      expect([fate.isSettled, fate.isEnough]).toEqual([true, true]);
      // At the default 30 seconds this asks for at least 31 messages each. Without it, a storm in
      // which nobody could write would pass.
      expect(fate.written.length).toBeGreaterThan(SECONDS);
    }
  },
  (SECONDS + 120) * 1000,
);
