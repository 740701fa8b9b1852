import type { HttpAnswer } from './transport';

/** Filled by `public/index.html`: requests as they were remembered, and their answers if any came. */
export const pageAnswers =
  (globalThis as { pageAnswers?: Map<string, Promise<HttpAnswer | null>> }).pageAnswers ??
  new Map<string, Promise<HttpAnswer | null>>();
