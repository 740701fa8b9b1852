import { AppState } from 'react-native';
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

test('an error while the app is away still shows when people are back', () => {
  const turn = (state: 'active' | 'background') => {
    AppState.currentState = state;
    jest.mocked(AppState.addEventListener).mock.lastCall?.[1](state);
  };
  turn('background');
  showGrowlSnackbar('error');
  jest.advanceTimersByTime(60_000);
  turn('active');
  jest.advanceTimersByTime(3999);
  expect(shownText()).toBe("Can't do that now. Try again later?");
  jest.advanceTimersByTime(1);
  expect(currentGrowl.peek()).toBeNull();
});
