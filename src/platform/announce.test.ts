/*
 * Checks by a fake clock when `announce` queues a text and when it cuts in. The module keeps its
 * times between calls, so the order of the steps matters.
 */
import { AccessibilityInfo } from 'react-native';
import { announce } from './announce';

test('texts wait for each other, until they would be old news', () => {
  jest.useFakeTimers({ now: 1_000_000 });
  const say = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions');
  say.mockImplementation(() => {});
  // 500 letters at 60 ms take 30 s. 'one' waits behind them; 'two' finds it still waiting, with an
  // end over 10 s away, and cuts in.
  const story = 'x'.repeat(500);
  const waits = (text: string, afterMs: number) => {
    jest.advanceTimersByTime(afterMs);
    announce(text);
    return say.mock.lastCall?.[1].queue;
  };
  // A long text is read to its end, unless two others wait for that.
  expect([waits(story, 0), waits('one', 1000), waits('two', 1000)]).toEqual([true, true, false]);
  // After 29 s the story has about 1 s left, so 'three' and 'four' both wait less than 10 s.
  expect([waits(story, 0), waits('three', 29_000), waits('four', 0)]).toEqual([true, true, true]);
  announce('now', { interrupts: true });
  expect(say).toHaveBeenLastCalledWith('now', { queue: false });
});
