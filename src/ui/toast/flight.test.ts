/*
 * Checks the path and fading of a toast at chosen moments.
 */
import { flightAt } from './flight';

/**
 * At moment 0.5 the time is 10, so y is -20 * 10 + 2 * 100 / 2 = -100.
 */
const straightUp = { angle: -90, spin: 2, speed: 20, gravity: 2, fades: false };

test('a toast thrown straight up lands where it started', () => {
  expect(flightAt(1, straightUp).y).toBeCloseTo(0);
  expect(flightAt(1, straightUp).x).toBeCloseTo(0);
});

test('halfway it is at its highest, smaller and half gone', () => {
  const { y, ...rest } = flightAt(0.5, straightUp);
  expect(y).toBeCloseTo(-100);
  expect(rest).toMatchObject({ scale: 0.75, rotation: 1, opacity: 0.5 });
});

// Fading in takes the first 0.2 and fading out the last 0.3: 0.15 / 0.3 gives 0.5 at 0.85.
test.each([
  [0, 0],
  [0.1, 0.5],
  [0.5, 1],
  [0.85, 0.5],
  [1, 0],
])('one that fades in and out is at %d to %d there', (moment, opacity) => {
  expect(flightAt(moment, { ...straightUp, fades: true }).opacity).toBeCloseTo(opacity);
});
