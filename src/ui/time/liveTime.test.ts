/*
 * Checks that `useIsAhead` turns false without a new date.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useIsAhead } from './liveTime';

test('a view hears when the moment that it waits for has come', async () => {
  jest.useFakeTimers();
  const ends = new Date(Date.now() + 3000);
  const view = await renderHook(() => useIsAhead(ends));
  expect(view.result.current).toBe(true);
  // The hook asks for a period of one second, which fits between 3000 and 4000.
  await act(async () => jest.advanceTimersByTime(4000));
  expect(view.result.current).toBe(false);
  jest.useRealTimers();
});
