import type { CDPSession } from 'playwright-core';

/** A browser whose processor was slowed down this many times. */
interface SlowBrowser {
  devTools: CDPSession;
  slowdown: number;
}

interface HeapSnapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[], ...unknown[]] } };
  nodes: number[];
}

/**
 * The engine compiles more code with everything that is done often, up to some point, and the
 * browser's own objects are also what the developer tools remember of the measurement.
 */
const notHeld = new Set(['code', 'native']);

/** What the app's scripts hold in memory, in MB. */
export async function heldMemory({ devTools, slowdown }: SlowBrowser): Promise<number> {
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const chunks: string[] = [];
  const keep = ({ chunk }: { chunk: string }) => void chunks.push(chunk);
  devTools.on('HeapProfiler.addHeapSnapshotChunk', keep);
  await devTools.send('HeapProfiler.takeHeapSnapshot');
  devTools.off('HeapProfiler.addHeapSnapshotChunk', keep);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  const { snapshot, nodes }: HeapSnapshot = JSON.parse(chunks.join(''));
  const { node_fields: fields, node_types: types } = snapshot.meta;
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')];
  let held = 0;
  for (let node = 0; node < nodes.length; node += fields.length) {
    const kind = types[0][nodes[node + type] ?? 0] ?? '';
    if (!notHeld.has(kind)) held += nodes[node + size] ?? 0;
  }
  return held / 2 ** 20;
}
