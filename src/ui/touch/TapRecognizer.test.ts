/*
 * Plays timed finger steps to a `TapRecognizer` on fake timers and compares what its listeners
 * were told. The x in each answer shows which of two fingers gave the place.
 */
import { TapRecognizer } from './TapRecognizer';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The two lie about 5.7 apart, well within the slop of 18. Neither has a time, so `isMeant` lets
 * them all through.
 */
const first = { x: 100, y: 100 };
const second = { x: 104, y: 96 };

/** Each step is a wait in milliseconds, a finger that comes down, moves or leaves. */
type Step = number | 'down' | 'down again' | 'up' | 'drag';

// The window of 175 runs from the lift, not from the landing. A second finger that is still down
// then gets 100 more: landing at 150, it may lift at 250 but not at 350.
test.each<[string, Step[], string[]]>([
  ['a tap counts when no other one has followed', ['down', 20, 'up', 174], []],
  ['a tap counts then', ['down', 20, 'up', 175], ['tap 100']],
  ['two taps are a double tap at the second', ['down', 'up', 150, 'down again', 'up'], ['two 104']],
  [
    'a second tap that ends late is one too',
    ['down', 'up', 150, 'down again', 100, 'up', 500],
    ['two 104'],
  ],
  ['one that is held is nothing', ['down', 'up', 150, 'down again', 200, 'up', 500], []],
  ['a drag is nothing', ['down', 'up', 50, 'down again', 'drag', 'up', 500], []],
  [
    'a third tap at once is nothing',
    ['down', 'up', 50, 'down again', 'up', 50, 'down', 'up', 500],
    ['two 104'],
  ],
  [
    'nor does it take away the next tap',
    ['down', 'up', 50, 'down again', 'up', 50, 'down', 'up', 500, 'down', 'up', 500],
    ['two 104', 'tap 100'],
  ],
])('%s', (_what, steps, heard) => {
  const told: string[] = [];
  const recognizer = new TapRecognizer();
  recognizer.listeners = {
    onTap: ({ x }) => told.push(`tap ${x}`),
    onDoubleTap: ({ x }) => told.push(`two ${x}`),
  };
  for (const step of steps) {
    if (typeof step === 'number') jest.advanceTimersByTime(step);
    else if (step === 'up') recognizer.up();
    else if (step === 'drag') recognizer.move({ x: 100, y: 121 });
    else recognizer.down(step === 'down' ? first : second);
  }
  expect(told).toEqual(heard);
});
