/*
 * Plays presses through down, move and reset on fake timers, and counts the calls of `onHold`.
 */
import { HoldRecognizer } from './HoldRecognizer';

const start = { x: 100, y: 100 };

function recognizerWith(onHold: () => void) {
  const recognizer = new HoldRecognizer();
  recognizer.onHold = onHold;
  return recognizer;
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  ['held still', 0, 500, 1],
  ['held for long', 0, 5000, 1],
  ['let go a moment early', 0, 499, 0],
  ['drifting within reach', 18, 500, 1],
  ['drifting away', 19, 500, 0],
])('a press %s', (_name, drift, duration, calls) => {
  const onHold = jest.fn();
  const recognizer = recognizerWith(onHold);
  recognizer.down(start);
  recognizer.move({ x: start.x, y: start.y + drift });
  jest.advanceTimersByTime(duration);
  recognizer.reset();
  // Runs whatever timer is left after the reset, so a press let go at 499 ms would fail here if
  // its hold were still pending.
  jest.runAllTimers();
  expect(onHold).toHaveBeenCalledTimes(calls);
});
