import { type PostOpenSource, trackPostOpen } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { Comment, Community, EmberlitPost, Game, User } from '@/models';
import { defineRoute, type RouteOptions, type ToCome } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import type { CommentResource, CommentStore } from '@/services/comments/CommentStore';
import type { PostTarget } from '@/services/posts/fetchPost';

interface PostEditorArgs {
  post: Ref<EmberlitPost> | null;
}
export const postEditorRoute = defineRoute<PostEditorArgs>('do-post');
export const openPostEditorPage = (post: Ref<EmberlitPost> | null = null, options?: RouteOptions) =>
  pushRoute(postEditorRoute, { post }, options);

export const postMoreOptionsRoute = defineRoute<ToCome>('do-post/more-options');
export const postSchedulingRoute = defineRoute<ToCome>('do-post/scheduling');
export const pollEditorRoute = defineRoute<ToCome>('do-post/poll');
export const contentEditorRoute = defineRoute<ToCome>('do-content-editor');

export interface CommentDraft {
  resource: CommentResource;
  /** Where it shows at once when it is written. */
  store?: CommentStore;
  /** The comment that it answers. */
  parent?: Ref<Comment>;
  /** One of the user's own, to be changed. */
  editing?: Ref<Comment>;
}
export const commentComposerRoute = defineRoute<CommentDraft, Ref<Comment>>('do-comment');
/** Resolves with the new comment, or with nothing when the user left. */
export const openCommentComposer = (draft: CommentDraft) => pushRoute(commentComposerRoute, draft);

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

/** The post, and after it others like it. */
export const postFeedRoute = defineRoute<PostTarget>('post-feed', {
  allowSnapshot: false,
  toAddress: ({ post, postId, postHash, notificationId }) => ({
    post: (post?.peek().id ?? postId)?.toString(),
    hash: postHash,
    notification: notificationId?.toString(),
  }),
  fromAddress: ({ post, hash, notification }) => ({
    postId: numberOrNone(post),
    postHash: hash,
    notificationId: numberOrNone(notification),
  }),
});
const numberOrNone = (text?: string) => (text === undefined ? undefined : Number(text));

export function openPostPage(source: PostOpenSource, target: PostTarget) {
  trackPostOpen(source);
  return pushRoute(postFeedRoute, target);
}
