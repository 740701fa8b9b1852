/*
 * Checks placeOfTab under a header of 240: 80 lies within it, so it counts as the top and gives
 * min(400, 240) = 240.
 */
import { placeOfTab } from './useTabPlaces';

test.each([
  ['returns to where it was left', { left: 900, offset: 400 }, 900],
  ['begins at its top when it is new', { left: 0, offset: 400 }, 240],
  ['leaves the header as far out of view as it is', { left: 0, offset: 100 }, 100],
  ['was left at its top: so it is again', { left: 80, offset: 400 }, 240],
])('a tab %s', (_, { left, offset }, place) => expect(placeOfTab(left, offset, 240)).toBe(place));
