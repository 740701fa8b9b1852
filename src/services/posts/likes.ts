import { trackPostLike } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { togglePostLike } from '@/services/posts/togglePostLike';
import type { FeedContext } from '../feeds/FeedContext';

/** Likes a post that a feed shows, or takes the like back. A failure is undone, and thrown. */
export async function toggleLikeInFeed(
  post: Ref<EmberlitPost>,
  { tag }: FeedContext,
): Promise<void> {
  const like = post.peek().userLike.peek() === null;
  try {
    await togglePostLike(post);
  } catch (error) {
    trackPostLike({ like, failed: true, feed: tag });
    throw error;
  }
  trackPostLike({ like, failed: false, feed: tag });
}
