import type { CDPSession } from 'playwright-core';

/** A browser whose processor was slowed down this many times. */
interface SlowBrowser {
  devTools: CDPSession;
  slowdown: number;
}

/** The memory in MB that the page's scripts hold, after a garbage collection. */
export async function usedHeap({ devTools, slowdown }: SlowBrowser): Promise<number> {
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  // One round can free objects that held others, which only the next one finds.
  for (let round = 0; round < 3; round++) await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devTools.send('Runtime.getHeapUsage');
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  return usedSize / 2 ** 20;
}
