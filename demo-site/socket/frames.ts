import type { JsonMap } from '../site/requests.ts';

/** A frame of the channel protocol, version 2: its fields in the order in which they travel. */
export type Frame = [
  joinRef: string | null,
  ref: string | null,
  topic: string,
  event: string,
  payload: JsonMap,
];

/** Undefined for anything that no client of this protocol sends. */
export function readFrame(text: string): Frame | undefined {
  let frame: unknown;
  try {
    frame = JSON.parse(text);
  } catch {
    return undefined;
  }
  if (!Array.isArray(frame) || frame.length !== 5) return undefined;
  const [joinRef, ref, topic, event, payload] = frame as unknown[];
  const refs = [joinRef, ref].every((value) => value === null || typeof value === 'string');
  const names = [topic, event].every((value) => typeof value === 'string');
  const isObject = typeof payload === 'object' && payload !== null && !Array.isArray(payload);
  return refs && names && isObject ? (frame as Frame) : undefined;
}
