import { createContext } from 'react';

/** How far below the top of the screen the body of the page begins. */
export const PageTopContext = createContext(0);
