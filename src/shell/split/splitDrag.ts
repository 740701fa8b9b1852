/** Below this the panes close, and the finger can't bring them back. */
const POINT_OF_NO_RETURN = 0.6;

/** Follows one finger that pulls the page down over its panes. */
export class SplitDrag {
  private finger: number | null = null;
  private startedAt = 0;

  constructor(
    private readonly split: {
      /** From 0, all page, to 1, page and panes. */
      set: (value: number) => void;
      springBack: () => void;
      close: () => void;
    },
  ) {}

  start(finger: number, y: number): void {
    if (this.finger !== null) return;
    this.finger = finger;
    this.startedAt = y;
  }

  move(finger: number, y: number, screenHeight: number): void {
    if (finger !== this.finger) return;
    const value = Math.min(1, Math.max(0, 1 - (y - this.startedAt) / screenHeight));
    if (value < POINT_OF_NO_RETURN) {
      this.finger = null;
      this.split.close();
    } else this.split.set(value);
  }

  end(finger = this.finger): void {
    if (finger === null || finger !== this.finger) return;
    this.finger = null;
    this.split.springBack();
  }
}
