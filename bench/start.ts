// From the request for the page to the landing screen, beside an empty page of the same toolkit.
import { buildApp, serveBuiltApp } from '../scripts/builtApp.ts';
import { openSlowBrowser, percentile, reportFigures } from './slowBrowser.ts';

const ROUNDS = 9;

type Browser = Awaited<ReturnType<typeof openSlowBrowser>>;

/** Milliseconds until `text` has been painted, with nothing cached. */
async function timeToText({ page, devTools }: Browser, text: string): Promise<number> {
  await devTools.send('Network.setCacheDisabled', { cacheDisabled: true });
  await page.goto('/', { waitUntil: 'commit' });
  const shown = await page.waitForFunction((wanted) => {
    const isThere = document.body?.textContent?.includes(wanted);
    return isThere && new Promise((done) => requestAnimationFrame(() => done(performance.now())));
  }, text);
  return Number(await shown.jsonValue());
}

buildApp({ project: 'bench/empty', folder: 'dist' });
const empty = await openSlowBrowser({ app: serveBuiltApp('bench/empty/dist') });
const app = await openSlowBrowser();
const times = { empty: [] as number[], app: [] as number[] };
// Side by side, so that whatever else the machine does slows both.
for (let round = 0; round < ROUNDS; round++) {
  times.empty.push(await timeToText(empty, 'Empty'));
  times.app.push(await timeToText(app, 'Join Quorvel'));
}
await empty.close();
await app.close();

const median = (values: number[]) => percentile(values, 0.5);
reportFigures([
  { name: 'empty page', value: median(times.empty) },
  { name: 'landing screen', value: median(times.app) },
  {
    name: 'ratio',
    value: median(times.app) / median(times.empty),
    unit: 'times as long',
    goal: 2,
  },
]);
