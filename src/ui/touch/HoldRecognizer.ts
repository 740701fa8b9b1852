import { swallowClick } from './swallowClick';

export interface Point {
  x: number;
  y: number;
}

/** Where a finger is, and since when, as far as the system tells. */
export interface TouchPoint extends Point {
  time?: number;
}

/** How far a finger may drift before its press counts as a drag. */
export const touchSlop = 18;
const holdTime = 500;

/** Follows one finger on a view. */
export interface TouchRecognizer {
  down(at: TouchPoint): void;
  move(at: Point): void;
  /** Without it a lifted finger is a `reset`. */
  up?: () => void;
  reset: () => void;
  /** Does what a hold does: in browsers the key for menus asks for it. */
  hold?: () => void;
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
      swallowClick();
      this.hold();
    }, this.time);
  }

  hold = (): void => {
    this.reset();
    this.onHold?.();
  };

  move({ x, y }: Point): void {
    if (this.start && Math.hypot(x - this.start.x, y - this.start.y) > touchSlop) this.reset();
  }

  reset = (): void => {
    clearTimeout(this.timer);
    this.start = null;
  };
}

interface MenuRequest {
  button: number;
  ctrlKey: boolean;
  pointerType?: string;
}

/** In browsers: whether a `contextmenu` event comes from a key, such as Shift+F10. */
export const isMenuKey = ({ button, ctrlKey, pointerType }: MenuRequest): boolean =>
  // A mouse on a Mac asks with Ctrl and its first button.
  button !== 2 && !ctrlKey && pointerType !== 'touch' && pointerType !== 'pen';
