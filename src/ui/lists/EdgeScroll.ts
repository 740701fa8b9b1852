import { type ComponentRef, createContext, type RefObject } from 'react';
import type { ScrollView } from 'react-native';

/** The scroller that a list stands in: it goes along with what is dragged to its edge. */
export const ScrollerContext = createContext<RefObject<ComponentRef<typeof ScrollView> | null>>({
  current: null,
});

const EDGE = 56;
/** At the very edge, in pixels for a millisecond. */
const FASTEST = 0.9;

interface Place {
  /** Of the scroller in the window. */
  start: number;
  end: number;
  /** How far it is scrolled, and can be. */
  first: number;
  last: number;
}

/** Moves a scroller during one drag, for as long as the finger is near an edge of it. */
export class EdgeScroll {
  /** How far it has gone since the drag began. */
  distance = 0;
  private place: Place | null = null;
  private finger = Number.NaN;
  private frame = 0;
  private movedAt = 0;

  constructor(
    private readonly scroller: ComponentRef<typeof ScrollView> | null,
    private readonly horizontal: boolean,
    private readonly onMove: () => void,
  ) {
    const span = (x: number, y: number, width: number, height: number) =>
      horizontal ? { start: x, size: width } : { start: y, size: height };
    scroller?.getNativeScrollRef()?.measureInWindow((...frame) => {
      const { start, size } = span(...frame);
      scroller.getInnerViewRef()?.measureInWindow((...inner) => {
        const content = span(...inner);
        const first = start - content.start;
        this.place = { start, end: start + size, first, last: Math.max(content.size - size, 0) };
        this.follow(this.finger);
      });
    });
  }

  follow(finger: number): void {
    this.finger = finger;
    if (this.frame === 0 && this.speed !== 0) {
      this.movedAt = performance.now();
      this.frame = requestAnimationFrame(this.move);
    }
  }

  stop(): void {
    cancelAnimationFrame(this.frame);
    // The place may still be on its way.
    this.finger = Number.NaN;
    this.place = null;
  }

  private get speed(): number {
    if (!this.place) return 0;
    const { start, end } = this.place;
    const into = (distance: number) => Math.min(Math.max(1 - distance / EDGE, 0), 1);
    return FASTEST * (into(end - this.finger) - into(this.finger - start)) || 0;
  }

  private readonly move = (): void => {
    this.frame = 0;
    const { place, speed } = this;
    if (!place) return;
    const now = performance.now();
    const from = place.first + this.distance;
    const to = Math.min(Math.max(from + speed * (now - this.movedAt), 0), place.last);
    this.movedAt = now;
    this.distance = to - place.first;
    this.scroller?.scrollTo({ [this.horizontal ? 'x' : 'y']: to, animated: false });
    this.onMove();
    const isAtEnd = speed > 0 ? to === place.last : to === 0;
    if (speed !== 0 && !isAtEnd) this.frame = requestAnimationFrame(this.move);
  };
}
