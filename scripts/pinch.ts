import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession } from 'playwright-core';

interface PinchOptions {
  /** Their middle. */
  x?: number;
  y?: number;
  steps?: number;
}

/** Two fingers on the screen that go from one distance to another, in points. */
export async function pinch(
  devTools: CDPSession,
  distances: readonly [first: number, ...next: number[]],
  { x = 195, y = 380, steps = 10 }: PinchOptions = {},
): Promise<void> {
  const touch = (type: 'touchStart' | 'touchMove', apart: number) =>
    devTools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [
        { x: x - apart / 2, y, id: 1 },
        { x: x + apart / 2, y, id: 2 },
      ],
    });
  let [from] = distances;
  await touch('touchStart', from);
  for (const to of distances.slice(1)) {
    for (let step = 1; step <= steps; step++) {
      await touch('touchMove', from + ((to - from) * step) / steps);
      await wait(12);
    }
    from = to;
  }
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}
