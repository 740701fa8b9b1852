import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { findOpenCommunity } from '@/services/communities/shownCommunity';
import { FeedController } from '@/services/feeds/FeedController';

/** What was published shows at once on the open pages of where it stands. */
export function showPublished(post: Ref<EmberlitPost>): void {
  FeedController.addToFeeds(post);
  for (const placement of post.peek().communities.peek()) {
    const { community, channel } = placement.peek();
    const title = channel.peek()?.title;
    if (title !== undefined) findOpenCommunity(community.peek().id)?.leaveFrontpage(title);
  }
}
