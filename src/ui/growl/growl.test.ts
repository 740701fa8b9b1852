import { showErrorGrowl } from '@/core/errors';
import { PayloadError } from '@/core/failures';
import { currentGrowl, hideGrowl, showGrowlSnackbar } from './showGrowlSnackbar';

beforeEach(() => jest.useFakeTimers());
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
  if (first) hideGrowl(first);
  expect(shownText()).toBe("Can't do that now. Try again later?");
  jest.advanceTimersByTime(1);
  expect(currentGrowl.peek()).toBeNull();
});

test('errors of the core are told in a growl', () => {
  showErrorGrowl(new PayloadError('That name is taken.'));
  expect([currentGrowl.peek()?.type, shownText()]).toEqual(['error', 'That name is taken.']);
});
