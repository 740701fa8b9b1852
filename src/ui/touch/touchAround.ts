import { createContext, useContext } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { isMeant } from './secondTap';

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

  /** Whether a press counts. The release at the end of a hold looks like a press, and doesn't. */
  takePress(): boolean {
    const counts = !this.isSpent;
    this.isSpent = false;
    return counts;
  }
}

/**
 * The touch on a holdable thing, for the parts inside it: phones press a part when the finger is
 * lifted, even after a hold. Browsers don't, once something has opened above; there this stays
 * empty.
 */
export const TouchAround = createContext<HeldTouch | null>(null);

/** The press of a bare `Pressable` or text, which may be a part of something that can be held. */
export function usePartPress(onPress: (() => void) | undefined) {
  const touch = useContext(TouchAround);
  return (
    onPress &&
    ((event: GestureResponderEvent) => {
      if (touch?.takePress() !== false && isMeant(event)) onPress();
    })
  );
}
