/*
 * Checks under fake timers how a sprite player steps through its slots, starts and stops with its
 * watchers, shares one timer with other players and picks its start slot and tick length.
 */
import { SpritePlayer } from './SpritePlayer';

const frames = ['a', 'b', 'c', 'd'];

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function slotsOver(player: SpritePlayer, ticks: number): number[] {
  const slots = [player.slot.peek()];
  for (let i = 0; i < ticks; i++) {
    jest.advanceTimersByTime(player.interval);
    slots.push(player.slot.peek());
  }
  return slots;
}

test('plays round and round, resting on its empty slots', () => {
  const player = new SpritePlayer([{ frames, fps: 10, pauseSlots: 2 }]);
  const leave = player.watch();
  // Slots 4 and 5 are the pause and last two ticks each, so a round takes 4 + 2 × 2 = 8 ticks and
  // the ninth lands on slot 1.
  expect(slotsOver(player, 9)).toEqual([0, 1, 2, 3, 4, 4, 5, 5, 0, 1]);
  leave();
});

test('runs only while somebody watches', () => {
  const player = new SpritePlayer([{ frames, fps: 10 }]);
  const leave = [player.watch(), player.watch()];
  leave[0]?.();
  // Leaving twice must count once, or the second watcher would lose its timer.
  leave[0]?.();
  expect(jest.getTimerCount()).toBe(1);
  leave[1]?.();
  expect(jest.getTimerCount()).toBe(0);
});

test('all that can be seen share one timer', () => {
  const players = Array.from({ length: 13 }, () => new SpritePlayer([{ frames, fps: 6 }]));
  const leave = players.map((player) => player.watch());
  expect(jest.getTimerCount()).toBe(1);
  const turns = jest.fn();
  players[12]?.slot.addListener(turns);
  jest.advanceTimersByTime(10_000);
  expect(turns).toHaveBeenCalledTimes(60);
  for (const stop of leave) stop();
});

// With four frames, 0.5 gives slot 2, 1 gives 4 and wraps to 0, and -1 is raised to 0.
test.each([
  [0, 0],
  [0.5, 2],
  [1, 0],
  [-1, 0],
])('started at %d it shows frame %d', (fraction, slot) => {
  const player = new SpritePlayer([{ frames, fps: 10 }]);
  player.startAt(fraction);
  expect(player.slot.peek()).toBe(slot);
});

test.each([
  [[{ frames, fps: 6 }], 166.667],
  [[{ frames, fps: 1000 }], 8],
  [[], 300],
])('%j ticks every %d ms', (sequences, interval) => {
  expect(new SpritePlayer(sequences).interval).toBeCloseTo(interval, 2);
});
