/*
 * Drives `everyPeriod` with fake timers and a device clock that the tests can move on its own.
 * Together the tests cover the single shared timer, stopping in the middle of a tick, and clocks
 * that jump back or ahead.
 */
import { AppState } from 'react-native';
import { everyPeriod } from './ticker';

// Half a second past a full one: the next second is due at 31,000 and the next minute at 60,000,
// both within the 30 seconds that the first test advances.
beforeEach(() => jest.useFakeTimers({ now: 30_500 }));
afterEach(() => jest.useRealTimers());

test('five hundred clocks share one timer, each in its own period', () => {
  const second = jest.fn();
  const minute = jest.fn();
  const stops = Array.from({ length: 250 }, () => [
    everyPeriod(1000, second),
    everyPeriod(60_000, minute),
  ]).flat();
  expect(jest.getTimerCount()).toBe(1);
  jest.advanceTimersByTime(30_000);
  expect([second.mock.calls.length, minute.mock.calls.length]).toEqual([250 * 30, 250]);
  expect(jest.getTimerCount()).toBe(1);
  for (const stop of stops) stop();
  expect(jest.getTimerCount()).toBe(0);
});

test('a clock that stops another during a tick keeps it from being called', () => {
  const stopped = jest.fn();
  const stopFirst = everyPeriod(1000, () => stopSecond());
  const stopSecond = everyPeriod(1000, stopped);
  jest.advanceTimersByTime(3000);
  expect(stopped).not.toHaveBeenCalled();
  stopFirst();
});

test('clocks go on within a minute after the device was set back', () => {
  const second = jest.fn();
  const stop = everyPeriod(1000, second);
  // The tick now lies an hour ahead, more than its period, which `run` takes as due.
  jest.setSystemTime(Date.now() - 3_600_000);
  jest.advanceTimersByTime(60_000);
  second.mockClear();
  jest.advanceTimersByTime(5000);
  expect(second).toHaveBeenCalledTimes(5);
  stop();
});

test('after the device slept clocks run as soon as one is opened, or people come back', () => {
  const ticks = jest.fn();
  // Timers stand still meanwhile.
  const sleep = () => jest.setSystemTime(Date.now() + 3_600_000);
  const stops = [everyPeriod(60_000, ticks)];
  sleep();
  // Opening a clock finds the shared timer overdue and schedules it anew without a wait.
  stops.push(everyPeriod(1000, () => {}));
  jest.advanceTimersByTime(0);
  expect(ticks).toHaveBeenCalledTimes(1);
  sleep();
  for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener('active');
  jest.advanceTimersByTime(0);
  expect(ticks).toHaveBeenCalledTimes(2);
  for (const stop of stops) stop();
});
