/*
 * Checks on fake timers that a press held for 500 ms calls `onHold` once, however much longer it
 * lasts.
 */
import { HoldDetector } from './HoldDetector';

const start = { x: 100, y: 100 };

function detectorWith(onHold: () => void) {
  const detector = new HoldDetector();
  detector.onHold = onHold;
  return detector;
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// Each row gives the drift, the milliseconds held and the calls expected; 18 still counts as
// resting, 19 does not.
test.each([
  ['held still', 0, 500, 1],
  ['held for long', 0, 5000, 1],
  ['let go a moment early', 0, 499, 0],
  ['drifting within reach', 18, 500, 1],
  ['drifting away', 19, 500, 0],
])('a press %s', (_name, drift, duration, calls) => {
  const onHold = jest.fn();
  const detector = detectorWith(onHold);
  detector.down(start);
  detector.move({ x: start.x, y: start.y + drift });
  jest.advanceTimersByTime(duration);
  detector.reset();
  jest.runAllTimers();
  expect(onHold).toHaveBeenCalledTimes(calls);
});
