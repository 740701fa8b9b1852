import type { HttpAnswer } from './transport';

/** What a page of the web has asked the site by itself, before this code was there. Phones have none. */
export const pageAnswers: Map<string, Promise<HttpAnswer | null>> | null = null;
