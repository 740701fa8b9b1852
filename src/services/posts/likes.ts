import { trackEvent } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { togglePostLike } from '@/services/posts/togglePostLike';
import type { FeedContext } from '../feeds/FeedContext';

/** Likes a post that a feed shows, or takes the like back. A failure is undone, and thrown. */
export async function toggleLikeInFeed(
  post: Ref<EmberlitPost>,
  { tag }: FeedContext,
): Promise<void> {
  const event = post.peek().userLike.peek() === null ? 'post_like' : 'post_unlike';
  const parameters = { feed: tag, location: 'PostLikeLocation.feed' };
  try {
    await togglePostLike(post);
  } catch (error) {
    trackEvent(`${event}_fail`, parameters);
    throw error;
  }
  trackEvent(event, parameters);
}
