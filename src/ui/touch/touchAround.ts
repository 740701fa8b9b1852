import { createContext, useContext } from 'react';

/** A finger on something that can be held, and on whatever lies inside of that. */
export class HeldTouch {
  private isSpent = false;

  begin(): void {
    this.isSpent = false;
  }

  /** Whether a hold is the first: what lies inside was held as long, and came before. */
  takeHold(): boolean {
    const isFirst = !this.isSpent;
    this.isSpent = true;
    return isFirst;
  }

  /** Whether a press counts. The release that ends a hold looks like one, and takes that with it. */
  takePress(): boolean {
    const counts = !this.isSpent;
    this.isSpent = false;
    return counts;
  }
}

/**
 * Phones press what lies below a finger when it is lifted, although it was held for the thing
 * around. Browsers don't, once something has opened above; there this stays empty.
 */
export const TouchAround = createContext<HeldTouch | null>(null);

/** The press of a part of something that can be held. */
export function usePartPress(onPress: (() => void) | undefined): (() => void) | undefined {
  const touch = useContext(TouchAround);
  return onPress && (() => touch?.takePress() !== false && onPress());
}
