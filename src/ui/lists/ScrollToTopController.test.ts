import { ScrollController, ScrollToTopController } from './ScrollToTopController';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function attachedAt(offset: number) {
  const jumps: number[] = [];
  const scrollController = new ScrollController();
  scrollController.attach((to) => jumps.push(to));
  scrollController.offset = offset;
  return { jumps, scrollController };
}

test.each([
  [1000, 150],
  [100, 100],
])('from %d a list glides over its last %d', (offset, from) => {
  const { jumps, scrollController } = attachedAt(offset);
  new ScrollToTopController({ scrollController }).scrollToTop();
  jest.advanceTimersByTime(400);
  const halfway = jumps.at(-1) ?? 0;
  expect(Math.max(...jumps)).toBeLessThanOrEqual(from);
  expect(halfway).toBeGreaterThan(0);
  expect(halfway).toBeLessThan(from / 2);
  jest.advanceTimersByTime(400);
  expect(jumps.at(-1)).toBe(0);
});

test('a list at its top stays, and a shared position is the one that moves', () => {
  const own = attachedAt(0);
  const shared = attachedAt(80);
  new ScrollToTopController(own).scrollToTop();
  new ScrollToTopController({ ...own, follow: shared.scrollController }).scrollToTop();
  jest.runAllTimers();
  expect([own.jumps, shared.jumps.at(-1)]).toEqual([[], 0]);
});
