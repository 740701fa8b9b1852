import { registerService } from '@/core/services';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { AccountService } from '@/services/account/AccountService';
import {
  askForFeedback,
  FeedbackService,
  feedbackGivenPref,
  feedbackReminderPref,
} from './FeedbackService';

const MINUTE = 60_000;
const LAUNCH = new Date('2026-05-01T12:00:00Z').getTime();
const show = jest.fn(async () => {});

/** Starts the app at `at` with someone signed in on the main shell. */
async function launch(at: number): Promise<FeedbackService> {
  jest.setSystemTime(at);
  const account = registerService(new AccountService());
  Object.defineProperty(account, 'isLoggedIn', { get: () => true });
  const service = registerService(new FeedbackService());
  void replaceWithRootRoute();
  askForFeedback.fill(show);
  await jest.advanceTimersByTimeAsync(0);
  return service;
}

beforeEach(async () => {
  jest.useFakeTimers();
  show.mockClear();
  await feedbackReminderPref.set(0);
});
afterEach(() => jest.useRealTimers());

test.each<[string, number, number]>([
  ['the first launch asks after 12 hours', 0, LAUNCH + 720 * MINUTE],
  ['a launch after the reminder asks after 3 minutes', LAUNCH - 1, LAUNCH + 3 * MINUTE],
  ['a launch before the reminder leaves it', LAUNCH + 5, LAUNCH + 5],
])('%s', async (_what, stored, expected) => {
  await feedbackReminderPref.set(stored);
  await launch(LAUNCH);
  expect(await feedbackReminderPref.get()).toBe(expected);
});

test('asks once, a second after the last of a burst of likes, when the time has come', async () => {
  await feedbackReminderPref.set(LAUNCH - 1);
  const service = await launch(LAUNCH);
  await jest.advanceTimersByTimeAsync(4 * MINUTE);
  for (const path of ['/web/posts/like/5', '/web/posts/5', '/web/polls/vote/5', '/mobile/me']) {
    service.maybeRequestFeedback(path);
    await jest.advanceTimersByTimeAsync(400);
  }
  expect(show).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1000);
  expect(show).toHaveBeenCalledTimes(1);
  expect(await feedbackReminderPref.get()).toBeGreaterThan(LAUNCH + 10080 * MINUTE);

  service.maybeRequestFeedback('/web/posts/like/6');
  await jest.advanceTimersByTimeAsync(5000);
  expect(show).toHaveBeenCalledTimes(1);
});

test('a like that comes too early uses up the attempt of this run', async () => {
  await feedbackReminderPref.set(LAUNCH - 1);
  const service = await launch(LAUNCH);
  service.maybeRequestFeedback('/web/posts/like/5');
  await jest.advanceTimersByTimeAsync(4 * MINUTE);
  service.maybeRequestFeedback('/web/posts/like/6');
  await jest.advanceTimersByTimeAsync(2000);
  expect(show).not.toHaveBeenCalled();
});

test('people who gave feedback are not asked again until that is reset', async () => {
  await feedbackGivenPref.set(true);
  await feedbackReminderPref.set(LAUNCH - 20 * MINUTE);
  const service = await launch(LAUNCH);
  await jest.advanceTimersByTimeAsync(10 * MINUTE);
  service.maybeRequestFeedback('/web/posts/like/5');
  await jest.advanceTimersByTimeAsync(2000);
  expect(show).not.toHaveBeenCalled();
  await feedbackGivenPref.set(false);
  expect(service.useStoreListing).toBe(true);
  service.maybeRequestFeedback('/web/posts/like/5');
  await jest.advanceTimersByTimeAsync(2000);
  expect(show).toHaveBeenCalledTimes(1);
});
