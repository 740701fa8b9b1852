import type { CDPSession } from 'playwright-core';

const SETTLING_MS = 400;

export interface Recording {
  frames: number[];
  touches: { from: number; to: number }[];
}

/** Runs in the page: notes when frames are drawn, and when a finger is on the screen. */
export function startRecording(): Recording {
  const recording: Recording = { frames: [], touches: [] };
  requestAnimationFrame(function draw(now) {
    recording.frames.push(now);
    requestAnimationFrame(draw);
  });
  const options = { capture: true, passive: true };
  const begin = ({ timeStamp }: Event) =>
    recording.touches.push({ from: timeStamp, to: Number.POSITIVE_INFINITY });
  const end = ({ timeStamp }: Event) => {
    const touch = recording.touches.at(-1);
    if (touch) touch.to = timeStamp;
  };
  window.addEventListener('touchstart', begin, options);
  window.addEventListener('touchend', end, options);
  return recording;
}

/** How long the frames took that were drawn during a touch, and until the page had settled. */
export function touchedFrames({ frames, touches }: Recording): number[] {
  return frames.flatMap((end, i) => {
    const start = frames[i - 1];
    const isTouched = touches.some(({ from, to }) => end > from && end <= to + SETTLING_MS);
    return start !== undefined && isTouched ? [end - start] : [];
  });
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
export async function heapInUse(devTools: CDPSession): Promise<number> {
  const chunks: string[] = [];
  const keep = ({ chunk }: { chunk: string }) => void chunks.push(chunk);
  devTools.on('HeapProfiler.addHeapSnapshotChunk', keep);
  await devTools.send('HeapProfiler.takeHeapSnapshot');
  devTools.off('HeapProfiler.addHeapSnapshotChunk', keep);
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
