// Lets restless fingers loose on the whole app while one request in thirteen fails:
//   npm run soak:taps -- 2000 [SEED]
// What they meet may go wrong, but not fall apart: no error that nobody expected, always a way back,
// no waiting without an end, and memory that is given back.
import { openSlowBrowser, signIn } from '../../bench/slowBrowser.ts';
import { seededRandom } from '../seededRandom.ts';
import { RestlessFingers } from './RestlessFingers.ts';

const ACCOUNTS = ['demo', 'creator', 'staff'];
const TAPS_BETWEEN_LOOKS = 25;
const HEAP_GROWTH = 1.2;
const LOOKS_TO_JUDGE = 6;

const taps = Number(process.argv[2] ?? 2000);
const seed = Number(process.argv[3] ?? Math.floor(Math.random() * 1e9));
console.log(`Seed ${seed}`);

const browser = await openSlowBrowser({ slowdown: 1 });
const { page, devTools, gateway } = browser;
const fingers = new RestlessFingers(page, devTools, seededRandom(seed));

/** The heap at rest on the main page, and how much of the app's code was loaded by then. */
async function measure() {
  const files = await page.evaluate(
    () => performance.getEntriesByType('resource').filter(({ name }) => /\.js$/.test(name)).length,
  );
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devTools.send('Runtime.getHeapUsage');
  return { files, heap: usedSize / 2 ** 20 };
}

async function letLoose(account: string, count: number) {
  gateway.demoSite.reset();
  await signIn(page, account);
  await fingers.open();
  gateway.demoSite.site.faults = [
    { match: '/site-api/', status: 500, every: 40 },
    { match: '/site-api/', status: 0, every: 39 },
    { match: '/site-api/', losesAnswer: true, onUsedConnection: true, every: 38 },
  ];
  const looks = [await measure()];
  for (let done = 0; done < count; done += TAPS_BETWEEN_LOOKS) {
    for (let i = 0; i < TAPS_BETWEEN_LOOKS; i++) await fingers.move();
    await fingers.seeWaitingEnd();
    const isSignedIn = await fingers.home();
    if (!isSignedIn) {
      await signIn(page, account);
      await fingers.open();
      looks.length = 0;
    }
    looks.push(await measure());
  }
  // New pages bring their code along; from the last of them on, memory only goes to what is open.
  const last = looks.at(-1);
  const settled = looks.filter(({ files }) => files === last?.files);
  const before = Math.max(...settled.slice(0, Math.ceil(settled.length / 2)).map((it) => it.heap));
  const after = last?.heap ?? Number.NaN;
  console.log(
    `${account}: heap in MB, look by look: ${looks.map((it) => it.heap.toFixed(0)).join(' ')}`,
  );
  console.log(
    `${account}: ${count} moves; heap ${before.toFixed(1)} MB once all its pages had been open, ${after.toFixed(1)} MB at the end`,
  );
  if (settled.length >= LOOKS_TO_JUDGE && !(after <= before * HEAP_GROWTH))
    fingers.complain('The heap has grown by more than a fifth.');
}

for (const account of ACCOUNTS) await letLoose(account, Math.ceil(taps / ACCOUNTS.length));
await browser.close();
console.log(
  fingers.complaints.length === 0
    ? 'Nothing fell apart.'
    : `${fingers.complaints.length} complaints. Again: npm run soak:taps -- ${taps} ${seed}`,
);
process.exitCode = fingers.complaints.length === 0 ? 0 : 1;
