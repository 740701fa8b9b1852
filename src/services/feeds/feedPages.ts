import { apiRequest } from '@/core/api';
import type { Page, PageStrategy } from '@/core/paging/pageStrategies';
import { getPayloadList, type JsonMap, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { EmberlitPost, EventItemModel } from '@/models';
import { postOfActivityItem } from './postOfActivityItem';

const MORE_PER_PAGE = 12;

/** Where the posts of a feed come from. */
export interface FeedSource {
  firstPage: () => string;
  /** Where further pages come from somewhere else. */
  furtherPages?: () => string;
  /** 6 unless told otherwise. */
  firstPageSize?: number;
  startScrollId?: number;
  /** The site chooses the first page: it takes no parameters, and never says that the feed ends. */
  isChosenBySite?: boolean;
}

/** Pages that each say, with every post, where the next one begins. */
export function feedPages(
  source: FeedSource,
  onFurtherPage: () => void = () => {},
): PageStrategy<Ref<EmberlitPost>> {
  const { firstPage, furtherPages = firstPage, firstPageSize = 6, isChosenBySite = false } = source;

  return () => {
    let scrollId: unknown = null;
    let isFirst = true;

    const readFirst = async (): Promise<Page<Ref<EmberlitPost>>> => {
      const { startScrollId } = source;
      const start = startScrollId === undefined ? {} : { scrollId: startScrollId };
      const data = isChosenBySite ? undefined : { perPage: firstPageSize, ...start };
      const { items, posts } = await read(firstPage(), data);
      isFirst = false;
      return { items: posts, hasMore: isChosenBySite || items.length >= firstPageSize };
    };

    const readFurther = async (): Promise<Page<Ref<EmberlitPost>>> => {
      onFurtherPage();
      const answer = await read(furtherPages(), { perPage: MORE_PER_PAGE, scrollId });
      return { items: answer.posts, hasMore: answer.items.length > 0 };
    };

    const read = async (path: string, data: JsonMap | undefined) => {
      const payload = await apiRequest(path, { data });
      if (payload.items === undefined && payload.posts === undefined) {
        throw new Error('The answer is no page of a feed.');
      }
      const items = entriesOf(payload.items);
      const first = isFirst ? EmberlitPost.registerList(getPayloadList(payload.posts)).peek() : [];
      const active = EventItemModel.registerList(items).peek().map(postOfActivityItem);
      // Set last: if the page can't be read, the next attempt asks for it again.
      scrollId = items.findLast((item) => item.scroll_id != null)?.scroll_id ?? scrollId;
      return { items, posts: withoutRepeats([...first, ...active]) };
    };

    return () => (isFirst ? readFirst() : readFurther());
  };
}

const entriesOf = (list: unknown): JsonMap[] =>
  getPayloadList(list, payloadTypes.map).filter((map) => Object.keys(map).length > 0);

/** A pinned post comes twice: above all others, and where it stands by itself. */
function withoutRepeats(posts: (Ref<EmberlitPost> | null)[]): Ref<EmberlitPost>[] {
  const known = new Set<number>();
  return posts.filter((post): post is Ref<EmberlitPost> => {
    const id = post?.peek().id;
    if (id === undefined || known.has(id)) return false;
    known.add(id);
    return true;
  });
}
