/*
 * Checks how loosely filled payloads turn into complete limits for wide and square pictures.
 */
import { squareLimits, wideLimits } from './pictureLimits';

// With bounds 2 and 3.8 the usual 4 is lowered to 3.8; with 4.5 and 6 it is raised to 4.5. An
// exact ratio wins even outside the bounds.
test.each([
  [{}, undefined],
  [{ aspectRatio: 3.8, minAspectRatio: 5 }, 3.8],
  [{ minAspectRatio: 2, maxAspectRatio: 5 }, 4],
  [{ minAspectRatio: 2, maxAspectRatio: 3.8 }, 3.8],
  [{ minAspectRatio: 4.5, maxAspectRatio: 6 }, 4.5],
  [{ minAspectRatio: 5 }, 5],
  [{ maxAspectRatio: 3 }, 3],
])('with %j a wide picture is cut to %s', (payload, expected) => {
  expect(wideLimits(payload).cropAspectRatio).toBe(expected);
});

test('one size bounds both sides, unless a side has its own', () => {
  const sides = { minSize: 400, maxSize: 2000, minWidth: 800 };
  expect(wideLimits(sides)).toMatchObject({
    minWidth: 800,
    minHeight: 400,
    maxWidth: 2000,
    maxHeight: 2000,
  });
  expect(squareLimits(sides)).toMatchObject({ minWidth: 400, minHeight: 400 });
});
