import { createContext } from 'react';
import type { PanGesture } from 'react-native-gesture-handler';

/** The swipes of the pagers around a view. A gesture inside along the same axis goes before them. */
export interface EnclosingPagers {
  vertical: PanGesture[];
  horizontal: PanGesture[];
}

export const EnclosingPagersContext = createContext<EnclosingPagers>({
  vertical: [],
  horizontal: [],
});
