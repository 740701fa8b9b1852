// From the request for the page to what people came for, beside an empty page of the same toolkit:
// the landing screen, and for members, over a phone's network, the first post. `-- post` measures
// only the second.
import { buildApp, serveBuiltApp } from '../scripts/builtApp.ts';
import { type Figure, openSlowBrowser, percentile, reportFigures } from './slowBrowser.ts';

const ROUNDS = 9;
const MOBILE_NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: 9e6 / 8,
  uploadThroughput: 1.5e6 / 8,
};

type Browser = Awaited<ReturnType<typeof openSlowBrowser>>;

interface Start {
  name: string;
  account?: string;
  /** Runs in the page: whether what people came for is there. */
  isShown: () => boolean | undefined;
  /** It is the first thing that is painted. */
  comesFirst?: boolean;
  network?: typeof MOBILE_NETWORK;
  /** So many times as long as the empty page. */
  goal?: number;
}

const starts: Record<string, Start> = {
  landing: {
    name: 'landing screen',
    isShown: () => document.body?.textContent?.includes('Join Quorvel'),
    comesFirst: true,
    goal: 1.8,
  },
  // The page draws it before the app is there, and the app then draws the same in its place.
  takeover: {
    name: 'landing screen, drawn by the app',
    isShown: () => document.querySelector('[role=button][aria-label="Log in"]') !== null,
  },
  post: {
    name: 'first post',
    account: 'demo',
    isShown: () => document.querySelector('[role=toolbar][aria-label=Post]') !== null,
    network: MOBILE_NETWORK,
    goal: 3,
  },
};

const isEmptyPageShown = () => document.body?.textContent?.includes('Empty');

const nextFrame = () =>
  new Promise<number>((done) => requestAnimationFrame(() => done(performance.now())));

/** The browser's own note of it: scripts that run at that time would tell too late. */
const firstPaint = () =>
  new Promise<number>((done) => {
    const observer = new PerformanceObserver((list) => {
      const [paint] = list.getEntriesByName('first-contentful-paint');
      if (paint) done(paint.startTime);
    });
    observer.observe({ type: 'paint', buffered: true });
  });

/** Milliseconds until what people came for has been painted. */
async function timeUntil(
  { page }: Browser,
  { isShown, comesFirst }: Pick<Start, 'isShown' | 'comesFirst'>,
): Promise<number> {
  await page.goto('/', { waitUntil: 'commit' });
  const painted = comesFirst ? firstPaint : nextFrame;
  const shown = await page.waitForFunction(`(${isShown})() && (${painted})()`);
  const time = Number(await shown.jsonValue());
  // Stop the page's remaining work, which would slow the next measurement.
  await page.goto('about:blank');
  return time;
}

async function measure(start: Start): Promise<Figure[]> {
  const { name, account, network, goal } = start;
  const empty = await openSlowBrowser({ app: serveBuiltApp('bench/empty/dist') });
  const app = await openSlowBrowser({ account });
  // A first visit, so that the measured ones find what the app remembers.
  await timeUntil(app, start);
  for (const { devTools } of [empty, app]) {
    await devTools.send('Network.enable');
    await devTools.send('Network.setCacheDisabled', { cacheDisabled: true });
    if (network) await devTools.send('Network.emulateNetworkConditions', network);
  }
  const times = { empty: [] as number[], app: [] as number[] };
  // Side by side, so that whatever else the machine does slows both.
  for (let round = 0; round < ROUNDS; round++) {
    times.empty.push(await timeUntil(empty, { ...start, isShown: isEmptyPageShown }));
    times.app.push(await timeUntil(app, start));
  }
  await empty.close();
  await app.close();
  const [emptyTime, appTime] = [percentile(times.empty, 0.5), percentile(times.app, 0.5)];
  return [
    { name: network ? 'empty page, phone network' : 'empty page', value: emptyTime },
    { name, value: appTime },
    { name: `${name}, ratio`, value: appTime / emptyTime, unit: 'times as long', goal },
  ];
}

const wanted = process.argv.slice(2);
buildApp({ project: 'bench/empty', folder: 'dist' });
const figures: Figure[] = [];
for (const [key, start] of Object.entries(starts)) {
  if (wanted.length === 0 || wanted.includes(key)) figures.push(...(await measure(start)));
}
reportFigures(figures);
