/*
 * Drives the frame helpers with fake timers, one frame for each run of the pending ones.
 */
import { addFrameCallback, afterNextFrame } from './frames';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a frame callback runs with every frame until it is taken back', () => {
  const calls: string[] = [];
  const remove = addFrameCallback(() => calls.push('one'));
  const removeOther = addFrameCallback(() => {
    calls.push('other');
    // Taking itself back in the middle of a frame must not stop the callback that remains.
    removeOther();
  });
  jest.runOnlyPendingTimers();
  jest.runOnlyPendingTimers();
  remove();
  jest.runOnlyPendingTimers();
  expect(calls).toEqual(['one', 'other', 'one']);
  // With the last callback gone, no frame may stay scheduled.
  expect(jest.getTimerCount()).toBe(0);
});

test('the next frame can be waited for without a callback', async () => {
  const frame = afterNextFrame();
  jest.runOnlyPendingTimers();
  await expect(frame).resolves.toBeUndefined();
});
