/*
 * Declares the routes for writing, reporting and reading posts, each with a function that pushes
 * its page and returns the promise of its result. The editors are handed objects that live in
 * memory, such as a controller or a store. The post feed alone turns its arguments into address
 * texts and back, so it can be opened again from an address.
 */
import { type PostOpenSource, trackPostOpen } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { Comment, Community, EmberlitPost, Game, User } from '@/models';
import { defineRoute, type RouteOptions } from './defineRoute';
import { pushRoute } from './pushRoute';

interface PostEditorArgs {
  post: Ref<EmberlitPost> | null;
}
export const postEditorRoute = defineRoute<PostEditorArgs>('do-post');
export const openPostEditorPage = (post: Ref<EmberlitPost> | null = null, options?: RouteOptions) =>
  pushRoute(postEditorRoute, { post }, options);

/** The pages of the editor share its controller. */
const postEditorPage = (name: string) => {
  // The route is registered by its name at this call, so each name is passed once, while the
  // module loads. A second call with the same name would replace the first in the lookup.
  const route = defineRoute<{ controller: unknown }>(name);
  return { route, open: (controller: unknown) => pushRoute(route, { controller }) };
};
export const { route: postMoreOptionsRoute, open: openPostMoreOptionsPage } =
  postEditorPage('do-post/more-options');
export const { route: postSchedulingRoute, open: openPostSchedulingPage } =
  postEditorPage('do-post/scheduling');
export const { route: pollEditorRoute, open: openPollEditorPage } = postEditorPage('do-post/poll');

interface CommentEditorArgs {
  store: unknown;
  resource: Ref<EmberlitPost> | Ref<Game> | Ref<User>;
  comment?: Ref<Comment>;
  parent?: Ref<Comment>;
}
export const commentEditorRoute = defineRoute<CommentEditorArgs>('do-comment');
export const openCommentEditorPage = (args: CommentEditorArgs) =>
  pushRoute(commentEditorRoute, args);

/**
 * Closes with a string; the promise gives undefined when the page is closed without one.
 */
export const contentEditorRoute = defineRoute<{ editor: unknown }, string>('do-content-editor');
export const openContentEditorPage = (editor: unknown) => pushRoute(contentEditorRoute, { editor });

/** What is reported: one of these. */
export interface ReportTarget {
  game?: Ref<Game>;
  post?: Ref<EmberlitPost>;
  comment?: Ref<Comment>;
  community?: Ref<Community>;
  user?: Ref<User>;
}
export const reportRoute = defineRoute<ReportTarget>('do-report');
export const openReportPage = (target: ReportTarget) => pushRoute(reportRoute, target);

/** A post to open: one of these tells which. */
export interface PostTarget {
  post?: Ref<EmberlitPost>;
  postId?: number;
  postHash?: string;
  notificationId?: number;
}
/** The post, and after it others like it. */
export const postFeedRoute = defineRoute<PostTarget>('post-feed', {
  allowSnapshot: false,
  // The id of a post at hand wins over `postId`: with post 12 and a `postId` of 7 the address says
  // 12.
  toAddress: ({ post, postId, postHash, notificationId }) => ({
    post: (post?.peek().id ?? postId)?.toString(),
    hash: postHash,
    notification: notificationId?.toString(),
  }),
  // A post that was given as a ref comes back as its id alone, so `post` itself is unset here.
  fromAddress: ({ post, hash, notification }) => ({
    postId: numberOrNone(post),
    postHash: hash,
    notificationId: numberOrNone(notification),
  }),
});
/**
 * This can stand below the route because it is looked up when `fromAddress` runs, not when the
 * route is defined. A call before this line has run would throw.
 */
const numberOrNone = (text?: string) => (text === undefined ? undefined : Number(text));

export function openPostPage(source: PostOpenSource, target: PostTarget) {
  trackPostOpen(source);
  return pushRoute(postFeedRoute, target);
}
