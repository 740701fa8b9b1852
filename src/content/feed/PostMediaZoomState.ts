interface Touch {
  identifier: number | string;
  pageX: number;
  pageY: number;
}

interface ZoomListener {
  /** How far fingers have to spread, in points, beyond where they began. */
  reach: () => number;
  /** From 0, where they began, to 1, where the post's picture opens. */
  onProgress: (progress: number) => void;
  onOpen: () => void;
}

const between = (a: Touch, b: Touch) =>
  Math.max((a.pageX - b.pageX) ** 2 + (a.pageY - b.pageY) ** 2, 1);

/** Follows the first two fingers that are down, even while other views handle them. */
export class PostMediaZoomState {
  /** The two fingers, and the square of the distance at which they would have begun. */
  private pinch: { fingers: string; base: number } | null = null;
  private scale = 1;
  private hasOpened = false;

  constructor(private readonly listener: ZoomListener) {}

  follow([a, b]: readonly Touch[]): void {
    if (a && b) this.pinchBetween(a, b);
    else this.end();
  }

  private pinchBetween(a: Touch, b: Touch): void {
    const distance = between(a, b);
    const fingers = `${a.identifier} ${b.identifier}`;
    // A finger that takes another's place goes on from how far it was.
    if (this.pinch?.fingers !== fingers) this.pinch = { fingers, base: distance / this.scale };
    if (this.hasOpened) return;
    this.scale = distance / this.pinch.base;
    const start = Math.sqrt(this.pinch.base);
    const most = (start + this.listener.reach()) / start;
    this.listener.onProgress(Math.min(Math.max((this.scale - 1) / (most - 1), 0), 1));
    if (this.scale <= most) return;
    this.hasOpened = true;
    this.listener.onOpen();
  }

  private end(): void {
    if (this.pinch && !this.hasOpened) this.listener.onProgress(0);
    this.pinch = null;
    this.scale = 1;
    this.hasOpened = false;
  }
}
