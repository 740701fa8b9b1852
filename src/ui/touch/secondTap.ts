/*
 * Many people tap everything twice. By then the first tap has often brought something else under the
 * finger, or turned on what the second one would turn off. So a second tap counts only where it meets
 * the same thing, in the same state. Whatever can be pressed asks here before it does anything.
 */

/** So soon after the first tap, and so near to it, another one is the second of a pair. */
const PAIR_MS = 500;
const PAIR_SIZE = 20;

/** The name of what every page has in the same place: tapped twice, it leads back two pages. */
export const BACK = 'Back';

/** As React tells of it, on phones and in browsers. */
interface Press {
  currentTarget: unknown;
  nativeEvent: unknown;
}

interface PressDetails {
  pageX?: number;
  pageY?: number;
  /** Phones write it small. */
  timestamp?: number;
  timeStamp?: number;
  pointerType?: string;
  /** The clicks that a browser has counted in a row; 0 where no finger or mouse has made one. */
  detail?: number;
}

interface Tap {
  thing: unknown;
  look: string;
  x: number;
  y: number;
  time: number;
}

let first: Tap | undefined;

/** Whether a press is meant for what tells of it, by its name and state at that moment. */
export function isMeant(press: Press | undefined, name?: string, state?: unknown): boolean {
  const details = (press?.nativeEvent ?? {}) as PressDetails;
  const { pageX: x, pageY: y, timeStamp, timestamp: time = timeStamp, detail } = details;
  // Keys and screen readers press without a finger, and mean each press.
  if (x === undefined || y === undefined || time === undefined || detail === 0) return true;
  const tap: Tap = {
    thing: name === BACK || press?.currentTarget,
    // What counts up can be tapped as fast as one likes.
    look: `${name} ${state}`.replace(/\d+/g, ''),
    x,
    y,
    time,
  };
  // The system knows which clicks of its mouse are double ones.
  const isClick = details.pointerType === 'mouse' && detail === 1;
  if (first && !isClick && isPair(first, tap) && !isSame(first, tap)) return false;
  first = tap;
  return true;
}

const isPair = (a: Tap, b: Tap): boolean =>
  b.time - a.time < PAIR_MS && Math.hypot(b.x - a.x, b.y - a.y) < PAIR_SIZE;

const isSame = (a: Tap, b: Tap): boolean => a.thing === b.thing && a.look === b.look;
