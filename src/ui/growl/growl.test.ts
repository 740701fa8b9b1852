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
