import { apiPath, apiRequest } from '@/core/api';
import type { PageStrategy } from '@/core/paging/pageStrategies';
import type { Ref } from '@/core/ref';
import { EmberlitPost, User } from '@/models';
import type { StickerTargetController } from './StickerTargetController';

const PER_PAGE = 20;

/** The users who supported a post: at once those that came with it, then those that the site adds. */
export function supportersOf(
  { model }: StickerTargetController,
  known: readonly Ref<User>[],
): PageStrategy<Ref<User>> {
  return () => async (held) => {
    const post = model.peek();
    const isPost = post instanceof EmberlitPost;
    if (!isPost || (held.length === 0 && known.length > 0))
      return { items: known, hasMore: isPost };
    const { supporters } = await apiRequest(
      apiPath`/web/posts/supporters/${post.id}?perPage=${PER_PAGE}&offset=${held.length}`,
    );
    const items = User.registerList(supporters).peek();
    return { items, hasMore: items.length >= PER_PAGE };
  };
}
