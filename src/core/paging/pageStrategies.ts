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

/**
 * Reads the next page, knowing what the list holds and how many items were taken out of it so far. It
 * moves on only when an answer has come.
 */
export type PageReader<Item> = (held: readonly Item[], removed?: number) => Promise<Page<Item>>;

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

interface NumberOptions<Item> extends SizeOptions {
  first?: number;
  last?: number;
  /** Whether the site still lists an item that stays on the screen, as somebody who was unfollowed. */
  isListed?: (item: Item) => boolean;
}

/**
 * Pages that are asked for by number. Once the site lists fewer of the items that came before, what
 * follows has moved up, and the last page is read again.
 */
export function pageNumbers<Item>(
  fetch: (page: number) => Promise<PageAnswer<Item>>,
  options: NumberOptions<Item> = {},
): PageStrategy<Item> {
  const { first = 1, last = Number.POSITIVE_INFINITY, isListed = () => true } = options;
  return () => {
    let next = first;
    let pageLength = 1;
    let missing = 0;
    return async (held, removed = 0) => {
      const gone = removed + held.filter((item) => !isListed(item)).length;
      const pagesUp = Math.ceil(Math.max(gone - missing, 0) / pageLength);
      const number = Math.max(next - pagesUp, first);
      const answer = await fetch(number);
      next = number + 1;
      missing = gone;
      pageLength = Math.max(pageLength, answer.received ?? answer.items.length);
      const page = toPage(answer, options);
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
