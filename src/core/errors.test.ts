import { crashReporter } from '@/platform/crashReporter';
import { drawErrorGrowl, ErrorController, ErrorControllerIssue, showErrorGrowl } from './errors';
import {
  AppCancelTokenException,
  HttpError,
  OutdatedAppError,
  PayloadError,
  RefusedError,
} from './failures';
import { AppLogger } from './logger';

const answered = (status: number) => new HttpError('', { status, data: null, headers: {} });

test.each<[string, Error, text: string | RegExp | null, toldUser: number, logged: number]>([
  ['nothing there', answered(404), /another castle/, 0, 0],
  ['too many requests', answered(429), /Slow down/, 0, 0],
  ['a broken site', answered(500), /Check your connection/, 0, 0],
  ['no connection', new HttpError('offline'), /Check your connection/, 0, 0],
  ['a problem with a text', new PayloadError('Too long.'), 'Too long.', 0, 1],
  ['a refusal without a text', new RefusedError(), 'Something went wrong.', 0, 1],
  ['a canceled task', new AppCancelTokenException(), 'Something went wrong.', 1, 0],
  ['an outdated app, which has a page of its own', new OutdatedAppError(), null, 0, 0],
  ['a mistake in the code', new TypeError('x'), 'Something went wrong.', 1, 1],
])('%s: what users read, and what is reported', (_what, error, text, toldUser, logged) => {
  const reported = jest.spyOn(crashReporter, 'recordError');
  const said = jest.spyOn(console, 'error').mockImplementation(() => {});
  const shown: string[] = [];
  drawErrorGrowl.fill((growl) => shown.push(growl));

  showErrorGrowl(error);
  expect(shown).toEqual(text === null ? [] : [expect.stringMatching(text)]);
  expect(reported).toHaveBeenCalledTimes(toldUser);
  expect(said).toHaveBeenCalledTimes(toldUser);

  reported.mockClear();
  new AppLogger('API').severe('It failed.', error);
  showErrorGrowl(error, { alreadyReported: true });
  expect(reported).toHaveBeenCalledTimes(logged);
  reported.mockRestore();
});

test('loaded content stays when it can not be read again', () => {
  const shown: string[] = [];
  drawErrorGrowl.fill((growl) => shown.push(growl));
  const controller = new ErrorController();
  controller.setUnlessLoaded(answered(500), true);
  expect([controller.issue.peek(), shown.length]).toEqual([null, 1]);
  controller.setUnlessLoaded(answered(500), false);
  expect([controller.issue.peek(), shown.length]).toEqual([
    ErrorControllerIssue.generalConnection,
    1,
  ]);
});

test('a connection that is back tries again however recent the last try was', async () => {
  const load = jest.fn(async () => {
    if (load.mock.calls.length < 3) throw answered(500);
  });
  const controller = new ErrorController(load);
  await controller.retry();
  await controller.retry();
  expect([controller.issue.peek(), load.mock.calls.length]).toEqual(['generalConnection', 1]);
  await controller.retryNow();
  await controller.retryNow();
  expect([controller.issue.peek(), load.mock.calls.length]).toEqual([null, 3]);
});

describe('of two tries at once the later one counts, whichever ends first:', () => {
  const ends = ['works', 'fails'] as const;
  const cases = ends.flatMap((first) => ends.map((second) => [first, second] as const));
  test.each(cases)('the first %s, the second %s', async (...outcomes) => {
    for (const order of [
      [0, 1],
      [1, 0],
    ]) {
      const endings: (() => void)[] = [];
      const controller: ErrorController = new ErrorController(async () => {
        const outcome = outcomes[endings.length];
        await new Promise<void>((resolve) => endings.push(resolve));
        // As every loader does.
        if (outcome === 'fails') controller.setFromError(answered(500));
      });
      controller.setFromError(answered(500));
      const tries = [controller.retryNow(), controller.retryNow()];
      for (const i of order) {
        endings[i]?.();
        await tries[i];
      }
      expect([controller.issue.peek() === null, controller.retrying.peek()]).toEqual([
        outcomes[1] === 'works',
        false,
      ]);
    }
  });
});

test('tries that wait for the same load end as it does', async () => {
  let end = () => {};
  let loading: Promise<void> | undefined;
  const load = async () => {
    await new Promise<void>((resolve) => {
      end = resolve;
    });
    controller.setFromError(answered(500));
  };
  const controller: ErrorController = new ErrorController(() => {
    loading ??= load();
    return loading;
  });
  controller.setFromError(answered(500));
  const tries = [controller.retryNow(), controller.retryNow()];
  end();
  await Promise.all(tries);
  expect([controller.issue.peek(), controller.retrying.peek()]).toEqual([
    ErrorControllerIssue.generalConnection,
    false,
  ]);
});
