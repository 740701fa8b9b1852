/*
 * Runs `playSequence` on fake timers and cancels it at different moments, to see how far the steps
 * got and that no timer is left behind.
 */
import { playSequence } from './sequence';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const play = (told: string[]) =>
  playSequence(async (stage) => {
    await stage.wait(100);
    told.push('waited');
    await stage.frames(200, (share) => {
      if (share === 1) told.push('arrived');
    });
    told.push('over');
  });

// The wait ends at 100 ms and the frames run for 200 more, so a cancel at 250 falls between the
// two.
test.each([
  [99, []],
  [100, ['waited']],
  [250, ['waited']],
  [1000, ['waited', 'arrived', 'over']],
])('cancelled after %d ms it got as far as %j', async (ms, expected) => {
  const told: string[] = [];
  const cancel = play(told);
  await jest.advanceTimersByTimeAsync(ms);
  cancel();
  await jest.advanceTimersByTimeAsync(1000);
  expect(told).toEqual(expected);
  expect(jest.getTimerCount()).toBe(0);
});

test('an animation that is stopped by a cancel does not lead on', async () => {
  const next = jest.fn();
  let onEnd = () => {};
  // Stopping reports the end, as animations do, so `done` is called during the cancel itself.
  const animation = { start: (done = () => {}) => (onEnd = done), stop: () => onEnd() };
  playSequence(async (stage) => {
    await stage.play(animation);
    next();
  })();
  await jest.advanceTimersByTimeAsync(0);
  expect(next).not.toHaveBeenCalled();
});
