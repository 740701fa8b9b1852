/*
 * Setting `entry` by hand plays the finger here: it stops the running slide, so only the second
 * slide reaches its end and calls `close`.
 */
import { MenuPull } from './MenuEdge';

test('a menu that a finger takes again on its way out is not closed', () => {
  jest.useFakeTimers();
  const pull = new MenuPull();
  const close = jest.fn();
  pull.entry.setValue(0.3);
  pull.slideTo(0, close);
  pull.entry.setValue(0.4);
  jest.advanceTimersByTime(1000);
  expect(close).not.toHaveBeenCalled();
  pull.slideTo(0, close);
  jest.advanceTimersByTime(1000);
  expect(close).toHaveBeenCalledTimes(1);
});
