import { createContext, type ReactNode } from 'react';
import { Platform, useWindowDimensions } from 'react-native';

/** How many times its size a text becomes at most, whatever size the user chose for all apps. */
const GROWTH = 2;
const TIGHT_GROWTH = 1.2;

export const TextGrowth = createContext(GROWTH);

/** For bars, tabs and whatever else can't become higher with its texts: they grow only a little. */
export const TightTexts = ({ children }: { children: ReactNode }) => (
  <TextGrowth.Provider value={TIGHT_GROWTH}>{children}</TextGrowth.Provider>
);

/**
 * The scale for things beside a text, which grow with its letters on phones. A browser enlarges the
 * whole page.
 */
export const useTextScale =
  Platform.OS === 'web' ? () => 1 : () => Math.min(useWindowDimensions().fontScale, GROWTH);
