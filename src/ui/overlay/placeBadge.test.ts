import { badgeSizeIn, placeBadge } from './placeBadge';

const child = { width: 100, height: 100 };

test('a corner badge of 20 sits where the circle passes', () => {
  const { right, bottom } = placeBadge({ x: 1, y: 1 }, 20, child);
  expect(right).toBeCloseTo(6.57, 2);
  expect(bottom).toBeCloseTo(6.57, 2);
});

test.each([
  [
    { x: 0, y: -1 },
    { left: 40, top: -10 },
  ],
  [
    { x: 0, y: 0 },
    { left: 40, top: 40 },
  ],
  [
    { x: 1, y: 0 },
    { right: -10, top: 40 },
  ],
])('a badge at %j stands at %j', (alignment, place) => {
  expect(placeBadge(alignment, 20, child)).toEqual(place);
});

test('a badge never gets smaller than its least size', () => {
  expect([badgeSizeIn(40, 14), badgeSizeIn(100, 14)]).toEqual([14, 20]);
});
