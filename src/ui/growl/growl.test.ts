/*
 * Checks how long a growl stays and what takes it away early. Time is faked, and answers of the
 * site come from the mocked `transport`. The growl and its timer live in the module and outlast a
 * test, so each test has to end with both gone.
 */
import { AppState } from 'react-native';
import { type ApiOptions, apiRequest } from '@/core/api';
import { drawErrorGrowl, showErrorGrowl, takeBackErrorGrowl } from '@/core/errors';
import { transport } from '@/platform/transport';
import { currentGrowl, hideGrowl, hideGrowlAbout, showGrowlSnackbar } from './showGrowlSnackbar';

beforeEach(() => jest.useFakeTimers());
// Running the timers out also hides a growl that is still up, before the real clock returns.
afterEach(() => {
  jest.runAllTimers();
  jest.useRealTimers();
});

const shownText = () => currentGrowl.peek()?.message;

test('a second growl takes the place of the first for its full four seconds', () => {
  showGrowlSnackbar('success');
  const first = currentGrowl.peek();
  jest.advanceTimersByTime(3000);
  showGrowlSnackbar('error');
  jest.advanceTimersByTime(3999);
  // The first growl's own time would have ended at 4000 ms, and now it is 6999. Hiding it by hand
  // must not touch the second either.
  if (first) hideGrowl(first);
  expect(shownText()).toBe("Can't do that now. Try again later?");
  jest.advanceTimersByTime(1);
  expect(currentGrowl.peek()).toBeNull();
});

test('an error while the app is away still shows when people are back', () => {
  const turn = (state: 'active' | 'background') => {
    AppState.currentState = state;
    jest.mocked(AppState.addEventListener).mock.lastCall?.[1](state);
  };
  turn('background');
  showGrowlSnackbar('error');
  // No timer is set while the app is away, so a minute takes nothing off the four seconds that
  // start on return.
  jest.advanceTimersByTime(60_000);
  turn('active');
  jest.advanceTimersByTime(3999);
  expect(shownText()).toBe("Can't do that now. Try again later?");
  jest.advanceTimersByTime(1);
  expect(currentGrowl.peek()).toBeNull();
});

describe('what could not be read is told until it is, and what was not sent stays told:', () => {
  // Connects the error handling of the core to real growls, so that the tests run the whole path
  // from answer to message.
  drawErrorGrowl.fill((message, question) => showGrowlSnackbar('error', { message, question }));
  takeBackErrorGrowl.fill(hideGrowlAbout);
  const ask = (path: string, options: ApiOptions, status = 200) => {
    const headers = { 'content-type': ['application/json'] };
    jest.mocked(transport).mockResolvedValueOnce({ status, headers, text: '{}' });
    return apiRequest(path, options).catch((error) => showErrorGrowl(error));
  };
  const file = { name: 'frog.png' } as unknown as ApiOptions['uploadFile'];

  test.each<[string, ApiOptions, goes: boolean]>([
    ['a list', {}, true],
    ['a record', { data: { _fields: { games: true } } }, true],
    ['a like', { data: {} }, false],
    ['one of two pictures', { data: { type: 'post' }, uploadFile: file }, false],
  ])('%s', async (_, options, goes) => {
    // Neither a success at another address nor one with other `_fields` may clear the message.
    // Only the last call repeats the failed question, and it clears the message just where `goes`
    // is true.
    await ask('/web/thing', options, 500);
    await ask('/web/other', {});
    await ask('/web/thing', { data: { _fields: { friends: true } } });
    expect(shownText()).toMatch('Something went wrong');
    await ask('/web/thing', options);
    expect(currentGrowl.peek() === null).toBe(goes);
  });

  // The second growl carries no `question`, so the late success finds nothing of its own to hide.
  test('a later message has nothing to do with it', async () => {
    await ask('/web/thing', {}, 500);
    showGrowlSnackbar('error');
    await ask('/web/thing', {});
    expect(shownText()).toBe("Can't do that now. Try again later?");
  });
});
