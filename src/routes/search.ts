/*
 * Declares the search page and the page of found posts. The query is a text and can stand in an
 * address as it is; the second page is also handed a feed, and has no address.
 */
import { defineRoute } from './defineRoute';
import { pushRoute } from './pushRoute';

export const searchRoute = defineRoute<{ query?: string }>('search', {
  transition: 'noTransition',
  toAddress: ({ query }) => ({ query }),
});
export const openSearchPage = (query?: string) => pushRoute(searchRoute, { query });

interface SearchPostsArgs {
  feed: unknown;
  query: string;
}
export const searchPostsRoute = defineRoute<SearchPostsArgs>('search/posts', {
  allowSnapshot: false,
});
export const openSearchPostsPage = (args: SearchPostsArgs) => pushRoute(searchPostsRoute, args);
