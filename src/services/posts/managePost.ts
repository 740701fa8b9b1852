import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { mayHaveWorked } from '@/core/failures';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { isGone, unlessDone } from '@/core/untilAnswered';
import { EmberlitPost, Game, PostCommunity } from '@/models';
import { siteBaseUrl } from '@/platform/addresses';
import type { PinTarget } from '@/services/feeds/FeedContext';
import { FeedController } from '@/services/feeds/FeedController';
import { fetchPost } from './fetchPost';

/** Removes a post from the site, and with that from every feed that is open. */
export async function removePost(post: Ref<EmberlitPost>): Promise<void> {
  const { id, canManageAsPostAuthorOrDevlogs } = post.peek();
  if (!canManageAsPostAuthorOrDevlogs) {
    throw new Error("Tried editing a post they can't edit.");
  }
  const path = apiPath`/web/posts/manage/remove/${id}`;
  await unlessDone(
    async () => checkPayloadSuccess(await apiRequest(path, { data: {} })),
    () => isGone(fetchPost({ postId: id }).then(unlessRemoved)),
  );
  FeedController.removeFromAllFeeds(post);
}

const unlessRemoved = (post: Ref<EmberlitPost>) => (post.peek().status === 'removed' ? null : post);

/** Keeps a post above the others of a feed, or no longer. Tells whether that was done. */
export async function togglePostPin(
  post: Ref<EmberlitPost>,
  feed: FeedController,
): Promise<boolean> {
  try {
    const target = postPinTargetOf(feed.context.pinTargetFor(post.peek()));
    if (!target) throw new Error('Post is not pinnable in this context');
    const { id } = post.peek();
    const path = apiPath`/web/posts/manage/toggle-pin/${id}/${target.kind}/${target.id}`;
    const answer = await apiRequest(path, { data: {} });
    checkPayloadSuccess(answer);
    const pinned = post.peek().isPinnedPostOf(feed) ? null : post;
    EmberlitPost.registerNullable(answer.post);
    showPinned(pinned, feed);
    return true;
  } catch (error) {
    // The request switches the pin on or off, so only the feed shows whether it arrived.
    if (mayHaveWorked(error)) {
      void feed.reload().then(() => showPinned(feed.pinnedPost.peek(), feed));
    }
    showErrorGrowl(error);
    return false;
  }
}

/** A second copy of the page would still offer "Pin", and unpin the post with that. */
function showPinned(post: Ref<EmberlitPost> | null, { context }: FeedController): void {
  for (const feed of FeedController.live) {
    if (feed.context.equals(context)) feed.pinnedPost.set(post);
  }
}

/** The site's name for the kind of page. */
interface PostPinTarget {
  kind: string;
  id: number;
}

function postPinTargetOf(target: PinTarget | null): PostPinTarget | null {
  const held = target?.peek();
  if (!held) return null;
  if (held instanceof Game) return { kind: 'Game', id: held.id };
  if (!(held instanceof PostCommunity)) return { kind: 'User', id: held.id };
  const channel = held.channel.peek();
  return channel && { kind: 'Community_Channel', id: channel.id };
}

/** Where the site's moderators look after a post. */
export const postModerationUrl = (post: EmberlitPost): string =>
  siteBaseUrl + apiPath`/moderate/emberlit-posts/view/${post.id}`;
