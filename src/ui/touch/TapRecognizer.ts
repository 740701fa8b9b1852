import { type Point, type TouchPoint, touchSlop } from './HoldRecognizer';
import { isMeant } from './secondTap';

const TAP_WINDOW_MS = 175;
const LATE_LIFT_MS = 100;

type TapListener = (at: Point) => void;

interface TapListeners {
  onTap?: TapListener;
  onDoubleTap?: TapListener;
}

/** Tells single from double taps: a tap is single when no second one follows in time. */
export class TapRecognizer {
  listeners: TapListeners = {};
  private presses = 0;
  private isPressed = false;
  private start: TouchPoint | null = null;
  private waiting: Timer | null = null;
  private coolDown: Timer | null = null;

  constructor(private readonly time = TAP_WINDOW_MS) {}

  down(at: TouchPoint): void {
    this.start = at;
    this.isPressed = true;
    this.presses++;
  }

  move({ x, y }: Point): void {
    const { start } = this;
    if (start && Math.hypot(x - start.x, y - start.y) > touchSlop) this.reset();
  }

  up = (): void => {
    this.isPressed = false;
    if (!this.start || this.presses === 0) return;
    // A third tap at once is nothing, and leaves nothing behind.
    if (this.coolDown) this.reset();
    else if (this.waiting) this.tellDoubleTap();
    else this.waiting = setTimeout(() => this.onWindowOver(), this.time);
  };

  reset = (): void => {
    if (this.waiting) clearTimeout(this.waiting);
    this.waiting = null;
    this.presses = 0;
    this.isPressed = false;
    this.start = null;
  };

  private onWindowOver(): void {
    const at = this.start;
    if (at && this.presses === 1) {
      this.reset();
      const nativeEvent = { pageX: at.x, pageY: at.y, timestamp: at.time };
      if (isMeant({ currentTarget: this, nativeEvent })) this.listeners.onTap?.(at);
    } else if (this.isPressed) {
      // The second tap has begun in time, so that it may end a little late.
      this.waiting = setTimeout(this.reset, LATE_LIFT_MS);
    } else {
      this.reset();
    }
  }

  private tellDoubleTap(): void {
    const at = this.start;
    this.reset();
    if (!at) return;
    this.coolDown = setTimeout(() => {
      this.coolDown = null;
    }, this.time);
    this.listeners.onDoubleTap?.(at);
  }
}

type Timer = ReturnType<typeof setTimeout>;
