export interface Point {
  x: number;
  y: number;
}

/** How far a finger may drift before its press counts as a drag. */
export const touchSlop = 18;
const holdTime = 500;

/** Follows one finger on a view. */
export interface TouchRecognizer {
  down(at: Point): void;
  move(at: Point): void;
  /** Without it a lifted finger is a `reset`. */
  up?: () => void;
  reset: () => void;
}

/** Tells a press that is held still from a tap and from a drag. */
export class HoldRecognizer implements TouchRecognizer {
  onHold: (() => void) | undefined;
  private start: Point | null = null;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly time = holdTime) {}

  down(point: Point): void {
    this.reset();
    if (!this.onHold) return;
    this.start = point;
    this.timer = setTimeout(() => {
      this.reset();
      this.onHold?.();
    }, this.time);
  }

  move({ x, y }: Point): void {
    if (this.start && Math.hypot(x - this.start.x, y - this.start.y) > touchSlop) this.reset();
  }

  reset = (): void => {
    clearTimeout(this.timer);
    this.start = null;
  };
}
