import { followPages, type PagerPlace } from './place';
import { settleTime, targetOf } from './release';

test.each([
  ['a flick goes on', { from: 3, moved: 0.1, position: 3.1, velocity: 1 }, 4],
  ['a flick goes back', { from: 3, moved: -0.05, position: 2.95, velocity: -0.5 }, 2],
  ['a flick back to where it began stays', { from: 3, moved: 0.4, position: 3.4, velocity: -1 }, 3],
  ['a flick while the last one still runs', { from: 4, moved: 0.2, position: 3.5, velocity: 2 }, 5],
  ['a slow drag goes on', { from: 3, moved: 0.25, position: 3.25, velocity: 0 }, 4],
  ['a slow drag goes back', { from: 3, moved: -0.25, position: 2.75, velocity: 0.1 }, 2],
  ['a short slow drag returns', { from: 3, moved: 0.15, position: 3.15, velocity: 0 }, 3],
  ['a swipe never skips a page', { from: 3, moved: 1.7, position: 4.7, velocity: 0 }, 4],
])('%s', (_, release, target) => expect(targetOf(release)).toBe(target));

test('a page settles at the speed of the finger, but neither abruptly nor slowly', () => {
  expect([settleTime(0.5, 6), settleTime(0.5, 60), settleTime(0.5, 0)]).toEqual([250, 180, 300]);
});

const items = (keys: string) => [...keys].map((key) => ({ key }));
const at = (index: number, key: string | null, shift = 0): PagerPlace => ({
  index,
  key,
  shift,
  leaving: null,
});

test.each<[string, PagerPlace, pages: string, PagerPlace]>([
  ['a page above the one in view goes', at(2, 'c'), 'bcd', at(1, 'c', 1)],
  ['a page comes above', at(1, 'b'), 'xabc', at(2, 'b', -1)],
  ['the one in view goes, and the next takes its place', at(1, 'b'), 'acd', at(1, 'c')],
  ['the last one goes', at(2, 'c'), 'ab', at(1, 'b', 1)],
  ['all others come', at(0, 'a'), 'xyz', at(0, 'x')],
])('%s', (_, place, pages, expected) => expect(followPages(place, items(pages))).toEqual(expected));
