/** The moment the finger leaves. Places are in pages, and so is the speed, per second. */
export interface Release {
  /** The page that was in view, or on its way there, when the finger came. */
  from: number;
  /** How far the finger has moved the pages since. */
  moved: number;
  position: number;
  velocity: number;
}

const FLICK = 0.4;
/** A page follows a finger that stopped before it left once this much of it was moved. */
const ENOUGH = 0.2;

/** The page that the swipe leads to: at most one further than where it began. */
export function targetOf({ from, moved, position, velocity }: Release): number {
  'worklet';
  if (Math.abs(velocity) >= FLICK) {
    // A flick back to the start means to stay there.
    return velocity * moved < 0 ? from : from + Math.sign(velocity);
  }
  const nearest = Math.round(position + Math.sign(moved) * (0.5 - ENOUGH));
  return Math.min(Math.max(nearest, from - 1), from + 1);
}

/** So long that the page goes on at the finger's speed, within what feels neither abrupt nor slow. */
export function settleTime(distance: number, velocity: number): number {
  'worklet';
  const speed = Math.abs(velocity);
  const wanted = speed > 0 ? (3000 * Math.abs(distance)) / speed : 300;
  return Math.min(Math.max(wanted, 180), 300);
}
