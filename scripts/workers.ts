import { availableParallelism } from 'node:os';

/** How many tests run side by side: half of the machine's cores, one to four. */
export const workers = Math.min(Math.max(Math.floor(availableParallelism() / 2), 1), 4);
