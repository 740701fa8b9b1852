import { apiPath, apiRequest } from '@/core/api';
import { checkPayloadSuccess } from '@/core/payload';
import { EmberlitPost, type PostCommunity } from '@/models';

/** Shows a post among the best of its community, or no longer. Tells which of the two was done. */
export async function togglePostFeatured({
  id,
  featuredOn,
}: PostCommunity): Promise<'featured' | 'unfeatured'> {
  const action = featuredOn ? 'unfeature' : 'feature';
  const answer = await apiRequest(apiPath`/web/communities/manage/${action}/${id}`, { data: {} });
  checkPayloadSuccess(answer);
  EmberlitPost.registerNullable(answer.post);
  return `${action}d`;
}
