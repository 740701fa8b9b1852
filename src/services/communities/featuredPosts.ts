import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess } from '@/core/payload';
import { EmberlitPost, type PostCommunity } from '@/models';
import { FeedContext } from '@/services/feeds/FeedContext';
import { FeedController } from '@/services/feeds/FeedController';

/** Shows a post among the best of its community, or no longer. Tells which of the two was done. */
export async function togglePostFeatured({
  id,
  featuredOn,
  community,
}: PostCommunity): Promise<'featured' | 'unfeatured'> {
  const action = featuredOn ? 'unfeature' : 'feature';
  const answer = await apiRequest(apiPath`/web/communities/manage/${action}/${id}`, { data: {} });
  checkPayloadSuccess(answer);
  const post = EmberlitPost.registerNullable(answer.post);
  const frontpage = FeedContext.community('featured', community.peek().path);
  if (post && featuredOn) FeedController.removeFromAllFeeds(post, frontpage);
  else if (post) FeedController.addToFeeds(post, frontpage);
  return `${action}d`;
}
