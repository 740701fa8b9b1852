import { defineHook } from './hook';

/** Tells the user briefly that something worked; the interface knows how to draw that. */
export const showSuccessGrowl = defineHook<(message: string) => void>('showSuccessGrowl');
