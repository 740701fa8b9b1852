import type { HttpAnswer } from './transport';

/**
 * Answers to requests that the page in a browser sent before this code was loaded. Phones have
 * none.
 */
export const pageAnswers: Map<string, Promise<HttpAnswer | null>> | null = null;
