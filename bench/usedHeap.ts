import type { CDPSession } from 'playwright-core';

/** A browser whose processor was slowed down this many times. */
interface SlowBrowser {
  devTools: CDPSession;
  slowdown: number;
}

/** What the page's scripts use of memory once all that nobody holds is gone, in MB. */
export async function usedHeap({ devTools, slowdown }: SlowBrowser): Promise<number> {
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  // What one round frees can hold what only the next one finds.
  for (let round = 0; round < 3; round++) await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devTools.send('Runtime.getHeapUsage');
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  return usedSize / 2 ** 20;
}
