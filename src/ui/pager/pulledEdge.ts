import { createContext } from 'react';

/** How far from its left edge a pager leaves fingers to what is pulled in from there. */
export const PulledEdgeContext = createContext(0);
