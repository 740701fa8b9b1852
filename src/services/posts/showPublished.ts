import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { findOpenCommunity } from '@/services/communities/shownCommunity';
import { FeedController } from '@/services/feeds/FeedController';

/** Shows a new post at once on all open pages that it belongs to. */
export function showPublished(post: Ref<EmberlitPost>): void {
  FeedController.addToFeeds(post);
  for (const placement of post.peek().communities.peek()) {
    const { community, channel } = placement.peek();
    const title = channel.peek()?.title;
    if (title !== undefined) findOpenCommunity(community.peek().id)?.leaveFrontpage(title);
  }
}
