/** The moment the finger leaves. Places are in pages, and so is the speed, per second. */
export interface Release {
  /** The page that was in view, or on its way there, when the finger came. */
  from: number;
  position: number;
  velocity: number;
}

const FLICK = 0.4;

/** The page that the swipe leads to: at most one further than where it began. */
export function targetOf({ from, position, velocity }: Release): number {
  'worklet';
  if (Math.abs(velocity) >= FLICK) return from + Math.sign(velocity);
  return Math.min(Math.max(Math.round(position), from - 1), from + 1);
}

/** So long that the page goes on at the finger's speed, within what feels neither abrupt nor slow. */
export function settleTime(distance: number, velocity: number): number {
  'worklet';
  const speed = Math.abs(velocity);
  const wanted = speed > 0 ? (3000 * Math.abs(distance)) / speed : 300;
  return Math.min(Math.max(wanted, 180), 300);
}
