import { preferences } from '@/platform/preferences';
import type { HttpCall } from '@/platform/transport';

type Api = typeof import('./api');
type HeadStart = typeof import('./headStart');

/** Another start of the app: all is new but what the device keeps. */
function startApp() {
  jest.resetModules();
  jest.doMock('@/platform/preferences', () => ({ preferences }));
  jest.doMock('@/platform/secrets', () => ({ secrets: preferences }));
  const sent: HttpCall[] = [];
  const { transport } = jest.requireMock('@/platform/transport');
  transport.mockImplementation(async (call: HttpCall) => {
    sent.push(call);
    if (call.url.includes('unreachable')) throw new Error('No answer.');
    const text = JSON.stringify({ payload: { answer: sent.length } });
    return { status: 200, headers: { 'content-type': ['application/json'] }, text };
  });
  const { apiRequest }: Api = require('./api');
  const headStart: HeadStart = require('./headStart');
  return { sent, apiRequest, ...headStart };
}

const FEED = '/web/posts/for-you?exp-fyp=default';
const asked = (calls: HttpCall[]) => calls.map(({ url }) => url.replace(/^.*site-api/, ''));

test('the next start sends at once what was asked first, and each answer is taken once', async () => {
  const first = startApp();
  await first.apiRequest('/web/dash/shell');
  await first.apiRequest(FEED, { data: { perPage: 6 } });
  await first.apiRequest(FEED, { data: { perPage: 12, scrollId: 4 } });
  await first.apiRequest('/web/dash/quests');

  const next = startApp();
  await next.takeHeadStart();
  expect(next.sent).toEqual(first.sent.slice(0, 2));
  expect(await next.apiRequest(FEED, { data: { perPage: 6 } })).toEqual({ answer: 2 });
  expect(await next.apiRequest(FEED, { data: { perPage: 6 } })).toEqual({ answer: 3 });
});

test.each<[string, (app: ReturnType<typeof startApp>) => void, number]>([
  ['something else is asked', () => {}, 12],
  ['somebody else may be there', (app) => app.dropHeadStart(), 6],
])('no answer is taken when %s', async (_when, change, perPage) => {
  await startApp().apiRequest(FEED, { data: { perPage: 6 } });
  const next = startApp();
  await next.takeHeadStart();
  change(next);
  expect(await next.apiRequest(FEED, { data: { perPage } })).toEqual({ answer: 2 });
});

test('a request without an answer ahead is sent again', async () => {
  const path = '/web/dash/shell?unreachable';
  await startApp()
    .apiRequest(path)
    .catch(() => {});
  const next = startApp();
  await next.takeHeadStart();
  await expect(next.apiRequest(path)).rejects.toThrow('No answer.');
  expect(asked(next.sent)).toEqual([path, path]);
});
