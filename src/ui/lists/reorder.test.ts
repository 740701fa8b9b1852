/*
 * Checks where a dragged row lands and how far it and the others move.
 */
import { dropDistance, dropIndex, makeWay, movedItem, spansOf } from './reorder';

/**
 * The rows span 0 to 40, 50 to 130 and 140 to 180, with middles at 20, 90 and 160.
 */
const spans = spansOf([40, 80, 40], 10);

test.each([
  [0, 0, 0],
  [0, 40, 0],
  [0, 51, 1],
  [0, 121, 2],
  [0, -500, 0],
  [1, 20, 1],
  [1, 31, 2],
  [1, -29, 1],
  [1, -31, 0],
  [2, -49, 2],
  [2, -51, 1],
  [2, -500, 0],
  [2, 500, 2],
])('row %d, dragged by %d, drops at %d', (from, distance, to) => {
  expect(dropIndex(spans, from, distance)).toBe(to);
});

test('the others make way, and the row ends where they have left room', () => {
  // The room is the dragged row's 40 plus the gap of 10.
  expect([0, 1, 2].map((index) => makeWay(index, 0, 2, 50))).toEqual([0, -50, -50]);
  expect([0, 1, 2].map((index) => makeWay(index, 2, 1, 50))).toEqual([0, 50, 0]);
  expect(dropDistance(spans, 0, 2)).toBe(140);
  expect(dropDistance(spans, 2, 0)).toBe(-140);
  expect(movedItem(['a', 'b', 'c'], 0, 2)).toEqual(['b', 'c', 'a']);
  expect(movedItem(['a', 'b', 'c'], 2, 0)).toEqual(['c', 'a', 'b']);
});
