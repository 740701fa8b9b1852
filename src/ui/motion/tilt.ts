/** The furthest that a tilted picture moves, in points, and the angle at which it gets there. */
export const TILT_RANGE = 15;

const SAMPLE_SPACING_MS = 100;
const DEGREES = 180 / Math.PI;

const clamp = (angle: number) => Math.min(Math.max(angle, -TILT_RANGE), TILT_RANGE);

export interface TiltOffset {
  x: number;
  y: number;
}

/** Adds up how the device turns, and says when and where to a picture should move against it. */
export class TiltTracker {
  private readonly angle: TiltOffset = { x: 0, y: 0 };
  private current: TiltOffset | null = null;

  constructor(private lastSample = Date.now()) {}

  /** The new place of the picture; null when it may stay where it is. */
  add(rate: TiltOffset, now = Date.now()): TiltOffset | null {
    const elapsed = now - this.lastSample;
    if (elapsed < SAMPLE_SPACING_MS) return null;
    this.lastSample = now;
    this.angle.x = clamp(this.angle.x + rate.x * DEGREES * (elapsed / 1000));
    this.angle.y = clamp(this.angle.y + rate.y * DEGREES * (elapsed / 1000));
    const target = { x: -this.angle.y, y: -this.angle.x };
    const { current } = this;
    const isNear =
      current && Math.abs(current.x - target.x) < 1 && Math.abs(current.y - target.y) < 1;
    if (isNear) return null;
    this.current = target;
    return target;
  }
}
