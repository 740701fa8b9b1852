/*
 * Feeds `TiltTracker` made-up rates and times, so no sensor is needed.
 */
import { TiltTracker } from './tilt';

const DEGREE = Math.PI / 180;

test('a picture moves against the tilt, in steps worth moving for, up to its range', () => {
  const tracker = new TiltTracker(0);
  // Ten times the angle per second: over 100 ms, 5 makes 5 degrees.
  const turn = (degrees: number, at: number) => tracker.add({ x: 0, y: degrees * DEGREE * 10 }, at);
  expect(turn(5, 99)).toBeNull();
  expect(turn(5, 100)?.x).toBeCloseTo(-5);
  expect(turn(0.5, 200)).toBeNull();
  expect(turn(90, 300)?.x).toBeCloseTo(-15);
  expect(turn(90, 400)).toBeNull();
});
