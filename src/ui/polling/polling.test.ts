/*
 * Runs `poll` against a scripted transport and a fake clock. `statuses` queues the answers,
 * `listen` starts polling and writes each callback down as a string, and the tests move the clock
 * on and compare that record with the number of requests sent.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { transport } from '@/platform/transport';
import { poll } from './PollingView';

const send = jest.mocked(transport);
const headers = { 'content-type': ['application/json'] };
const INTERVAL = 1000;

/**
 * Lets the site answer with these, one after the other: a number is a bad status, null a lost
 * connection.
 */
function statuses(...list: (JsonMap | number | null)[]) {
  for (const payload of list) {
    // Each answer serves one request, so the order of the list is the order of the ticks.
    send.mockImplementationOnce(async () => {
      if (payload === null) throw new Error('lost');
      if (typeof payload === 'number') return { status: payload, headers, text: '{}' };
      return { status: 200, headers, text: JSON.stringify({ payload }) };
    });
  }
}

function listen() {
  const heard: string[] = [];
  const end = poll('/status', INTERVAL, {
    onProgress: ({ value }) => heard.push(`progress ${value}`),
    onComplete: () => heard.push('complete'),
    onError: () => heard.push('error'),
  });
  return { heard, end };
}

beforeEach(() => {
  // `poll` sets its interval as soon as it is called, so the clock has to be faked before that.
  jest.useFakeTimers();
  // A reset also drops queued answers that were not used, which would otherwise leak into the next
  // test.
  send.mockReset();
});
afterEach(() => jest.useRealTimers());

test('a lost answer is asked for again, and the end is told once', async () => {
  statuses(
    null,
    { status: 'progress', progress: 40 },
    { status: 'progress', progress: 0.6 },
    { status: 'progress' },
    {},
    { status: 'complete' },
  );
  const { heard } = listen();
  // The async variant lets promises settle between ticks; otherwise a request would still count as
  // open and the next tick would be skipped.
  await jest.advanceTimersByTimeAsync(10 * INTERVAL);
  expect(heard).toEqual(['progress 0.4', 'progress 0.6', 'progress null', 'complete']);
  // One request goes out at once and five follow at the ticks from 1000 to 5000 ms. The empty
  // payload calls nothing back, and the ticks after `complete` send nothing.
  expect(send).toHaveBeenCalledTimes(6);
});

test.each([403, 404])('who is refused with %s asks no more', async (status) => {
  // Neither the lost connection nor the 500 ends the polling, so the refusal is the third request.
  statuses(null, 500, status);
  const { heard } = listen();
  await jest.advanceTimersByTimeAsync(10 * INTERVAL);
  expect([heard, send.mock.calls.length]).toEqual([['error'], 3]);
});

test('a slow site is asked one thing at a time, and nothing is told to a view that is gone', async () => {
  let answer = () => {};
  send.mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        const text = JSON.stringify({ payload: { status: 'error' } });
        answer = () => resolve({ status: 200, headers, text });
      }),
  );
  const { heard, end } = listen();
  await jest.advanceTimersByTimeAsync(5 * INTERVAL);
  expect(send).toHaveBeenCalledTimes(1);
  end();
  // The answer arrives after `end`, so even its `error` status goes unheard.
  answer();
  await jest.advanceTimersByTimeAsync(5 * INTERVAL);
  expect([heard, send.mock.calls.length]).toEqual([[], 1]);
});
