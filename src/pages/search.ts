/*
 * Defines the routes for searching and for going through the posts that were found, with an opener
 * for each.
 */
import { defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import type { FeedController } from '@/services/feeds/FeedController';
import { addressOfFeed } from './posts';

export const searchRoute = defineRoute<{ query?: string }>('search', {
  transition: 'noTransition',
  // The query may be undefined, and the search page then opens without one.
  toAddress: ({ query }) => ({ query }),
});
export const openSearchPage = (query?: string) => pushRoute(searchRoute, { query });

interface SearchPostsArgs {
  feed: FeedController;
  query: string;
}
/**
 * The address follows the post in view, so the query is not kept in it.
 */
export const searchPostsRoute = defineRoute<SearchPostsArgs>('search/posts', {
  ...addressOfFeed,
  allowSnapshot: false,
});
export const openSearchPostsPage = (args: SearchPostsArgs) => pushRoute(searchPostsRoute, args);
