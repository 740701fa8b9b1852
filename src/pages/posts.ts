import { type PostOpenSource, trackPostOpen } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { Comment, Community, EmberlitPost, Game, Realm, User } from '@/models';
import type { PostAllowComments } from '@/models/post';
import { type AddressArgs, defineRoute, type RouteOptions } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import type { CommentResource, CommentStore } from '@/services/comments/CommentStore';
import type { FeedController } from '@/services/feeds/FeedController';
import type { PostTarget } from '@/services/posts/fetchPost';
import type { PostPollData } from '@/services/posts/postPoll';
import type { PostSchedule } from '@/services/posts/postSchedule';
import type { FormField } from '@/ui/forms/FormField';

interface PostEditorArgs {
  /** The post to change; without one a new post begins. */
  post?: Ref<EmberlitPost>;
  /** Where a new post is to appear. */
  realm?: Ref<Realm>;
}
export const postEditorRoute = defineRoute<PostEditorArgs>('do-post');
export const openPostEditorPage = (args: PostEditorArgs = {}, options?: RouteOptions) =>
  pushRoute(postEditorRoute, args, options);

/** These work on a copy, and put it into the field when it is saved. */
interface FieldArgs<T> {
  field: FormField<T>;
}
export const postMoreOptionsRoute =
  defineRoute<FieldArgs<PostAllowComments>>('do-post/more-options');
export const openPostMoreOptionsPage = (field: FormField<PostAllowComments>) =>
  pushRoute(postMoreOptionsRoute, { field });
export const postSchedulingRoute = defineRoute<FieldArgs<PostSchedule>>('do-post/scheduling');
export const openPostSchedulingPage = (field: FormField<PostSchedule>) =>
  pushRoute(postSchedulingRoute, { field });

interface PollEditorArgs extends FieldArgs<PostPollData> {
  maxItemLength: number;
}
export const pollEditorRoute = defineRoute<PollEditorArgs>('do-post/poll');
export const openPollEditorPage = (args: PollEditorArgs) => pushRoute(pollEditorRoute, args);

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

/** The thing that is reported: exactly one of these. */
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
  toAddress({ post, postId, postHash, notificationId }) {
    if (post) return { post: String(post.peek().id) };
    return {
      post: postId?.toString(),
      hash: postHash,
      notification: notificationId?.toString(),
    };
  },
  fromAddress: ({ post, hash, notification }) => ({
    postId: numberOrNone(post),
    postHash: hash,
    notificationId: numberOrNone(notification),
  }),
});
/**
 * For pages that go through the posts of the page below them: after a reload the post that one looks
 * at stands alone, with others like it.
 */
export const addressOfFeed = {
  paths: [`/${postFeedRoute.name}`],
  toAddress({ feed }: { feed: FeedController }): AddressArgs | null {
    const item = feed.activeItem.value ?? feed.items.value.at(-1);
    const post = item?.post.value;
    return post ? { post: String(post.peek().id) } : null;
  },
  fromAddress: () => null,
};
const numberOrNone = (text?: string) => (text === undefined ? undefined : Number(text));

export function openPostPage(source: PostOpenSource, target: PostTarget) {
  trackPostOpen(source);
  return pushRoute(postFeedRoute, target);
}
