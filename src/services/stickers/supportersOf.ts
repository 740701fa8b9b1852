import { apiPath, apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import type { PageStrategy } from '@/core/paging/pageStrategies';
import type { Ref } from '@/core/ref';
import { EmberlitPost, User } from '@/models';
import type { StickerTargetController } from './StickerTargetController';

const PER_PAGE = 20;

/** Who supported a post: first those that came with it, and then whoever the site adds to them. */
export function supportersOf(
  target: StickerTargetController,
  known: readonly Ref<User>[],
): PagedList<Ref<User>> {
  const list = new PagedList(afterThose(known, target), { keyOf: (user) => user.peek().id });
  list.items.set(known);
  list.isLoaded.set(true);
  list.hasMore.set(true);
  return list;
}

function afterThose(
  known: readonly Ref<User>[],
  { model }: StickerTargetController,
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
