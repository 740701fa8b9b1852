/** One page as the site answered it. */
export interface PageAnswer<Item> {
  items: readonly Item[];
  /** How many entries came, where some of them can't be shown. */
  received?: number;
  /** Where the site itself says whether there is more. */
  hasMore?: boolean;
}

export interface Page<Item> {
  items: readonly Item[];
  hasMore: boolean;
}

/** Reads the next page, knowing what the list holds. It moves on only when an answer has come. */
export type PageReader<Item> = (held: readonly Item[]) => Promise<Page<Item>>;

/** How a list is read: every call starts at the first page again. */
export type PageStrategy<Item> = () => PageReader<Item>;

interface SizeOptions {
  /**
   * The most items that the site sends at once; a shorter page is the last. Without it only an
   * empty page is.
   */
  pageSize?: number;
}

const NOTHING_MORE = { items: [], hasMore: false };

function toPage<Item>(answer: PageAnswer<Item>, { pageSize = 1 }: SizeOptions): Page<Item> {
  const { items, received = items.length, hasMore = received >= pageSize } = answer;
  return { items, hasMore };
}

/** Pages that are asked for by number. */
export function pageNumbers<Item>(
  fetch: (page: number) => Promise<PageAnswer<Item>>,
  options: SizeOptions & { first?: number; last?: number } = {},
): PageStrategy<Item> {
  const { first = 1, last = Number.POSITIVE_INFINITY } = options;
  return () => {
    let next = first;
    return async () => {
      const page = toPage(await fetch(next), options);
      next++;
      return next > last ? { ...page, hasMore: false } : page;
    };
  };
}

/** Pages that follow on what the list already holds: its length, or the time of its last item. */
export function positions<Item, Position>(
  fetch: (position: Position | null) => Promise<PageAnswer<Item>>,
  positionOf: (held: readonly Item[]) => Position,
  options: SizeOptions = {},
): PageStrategy<Item> {
  return () => {
    let answered: Position | null | undefined;
    return async (held) => {
      const position = held.length > 0 ? positionOf(held) : null;
      // The same position again would bring the same page, for ever.
      if (position === answered) return NOTHING_MORE;
      const answer = await fetch(position);
      answered = position;
      return toPage(answer, options);
    };
  };
}

type ScrollId = string | number;

/** Pages that each say where the next one begins. */
export function scrollIds<Item>(
  fetch: (id: ScrollId | null) => Promise<PageAnswer<Item> & { scrollId: ScrollId | null }>,
  options: SizeOptions & { start?: ScrollId } = {},
): PageStrategy<Item> {
  return () => {
    let id = options.start ?? null;
    return async () => {
      const { scrollId, ...answer } = await fetch(id);
      const page = toPage(answer, options);
      const leadsOn = scrollId !== null && scrollId !== id;
      id = scrollId;
      return { ...page, hasMore: page.hasMore && leadsOn };
    };
  };
}
