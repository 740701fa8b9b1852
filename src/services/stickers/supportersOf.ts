import { apiPath, apiRequest } from '@/core/api';
import type { PageStrategy } from '@/core/paging/pageStrategies';
import type { Ref } from '@/core/ref';
import { EmberlitPost, User } from '@/models';
import type { StickerTargetController } from './StickerTargetController';

const PER_PAGE = 20;

/** Who supported a post: those that are known already, and then whoever the site adds to them. */
export function supportersOf(
  { model }: StickerTargetController,
  known: readonly Ref<User>[],
): PageStrategy<Ref<User>> {
  return () => {
    let before = known;
    return async (held) => {
      const post = model.peek();
      if (!(post instanceof EmberlitPost)) return { items: before, hasMore: false };
      const offset = held.length || before.length;
      const { supporters } = await apiRequest(
        apiPath`/web/posts/supporters/${post.id}?perPage=${PER_PAGE}&offset=${offset}`,
      );
      const found = User.registerList(supporters).peek();
      const items = [...before, ...found];
      before = [];
      return { items, hasMore: found.length >= PER_PAGE };
    };
  };
}
