import { ErrorController, showErrorGrowl } from '@/core/errors';
import { Ref } from '@/core/ref';
import type { Page, PageReader, PageStrategy } from './pageStrategies';

/** After so many pages in a row without anything new a site is taken to repeat itself. */
const IDLE_PAGES_LIMIT = 10;

interface PagedListOptions<Item> {
  /** What tells items apart; those that are already in the list are left out. */
  keyOf?: (item: Item) => unknown;
}

/**
 * A list that the site hands out in pages. There is one request at a time; a refresh or another
 * way of reading starts over, and whatever an earlier request still answers is ignored.
 */
export class PagedList<Item> {
  readonly items = new Ref<readonly Item[]>([]);
  /** Whether a first page has come. */
  readonly isLoaded = new Ref(false);
  readonly isLoadingMore = new Ref(false);
  /** A further page did not come; the rows stay, and it can be asked for again. */
  readonly hasFailedMore = new Ref(false);
  readonly hasMore = new Ref(false);
  /** What became of the first page. */
  readonly errors = new ErrorController(() => this.refresh());
  private reader: PageReader<Item> | null = null;
  private refreshing: Promise<void> | null = null;

  constructor(
    private strategy: PageStrategy<Item>,
    private readonly options: PagedListOptions<Item> = {},
  ) {}

  /** Reads something else from now on: another query, another sort. */
  readFrom(strategy: PageStrategy<Item>): Promise<void> {
    this.strategy = strategy;
    this.reader = null;
    this.refreshing = null;
    this.items.set([]);
    this.isLoaded.set(false);
    return this.refresh();
  }

  /** Reads the first page again, and shows it in place of what is there. */
  readonly refresh = (): Promise<void> => {
    if (this.refreshing) return this.refreshing;
    const refreshing = this.readFirst().finally(() => {
      if (this.refreshing === refreshing) this.refreshing = null;
    });
    this.refreshing = refreshing;
    return refreshing;
  };

  /** Reads the next page, unless one is on its way or there is none. */
  readonly loadMore = async (): Promise<void> => {
    const reader = this.reader;
    if (!reader || this.refreshing || this.isLoadingMore.peek() || !this.hasMore.peek()) return;
    this.isLoadingMore.set(true);
    this.hasFailedMore.set(false);
    try {
      const page = await this.readNew(reader, this.items.peek());
      if (this.reader !== reader) return;
      this.hasMore.set(page.hasMore);
      if (page.items.length > 0) this.items.set([...this.items.peek(), ...page.items]);
    } catch (error) {
      if (this.reader !== reader) return;
      this.hasFailedMore.set(true);
      showErrorGrowl(error);
    }
    this.isLoadingMore.set(false);
  };

  /** Takes items out that are gone: removed, blocked, left. */
  removeWhere(test: (item: Item) => boolean): void {
    const kept = this.items.peek().filter((item) => !test(item));
    if (kept.length < this.items.peek().length) this.items.set(kept);
  }

  private async readFirst(): Promise<void> {
    const reader = this.strategy();
    this.reader = reader;
    this.isLoadingMore.set(false);
    this.hasFailedMore.set(false);
    try {
      const page = await this.readNew(reader, []);
      if (this.reader !== reader) return;
      this.hasMore.set(page.hasMore);
      this.items.set(page.items);
      this.isLoaded.set(true);
      this.errors.issue.set(null);
    } catch (error) {
      if (this.reader !== reader) return;
      this.hasMore.set(false);
      this.errors.setFromError(error);
    }
  }

  /** Reads on until there is something new to show, or no more. */
  private async readNew(reader: PageReader<Item>, held: readonly Item[]): Promise<Page<Item>> {
    for (let asked = 1; ; asked++) {
      const page = await reader(held);
      const items = this.withoutRepeats(page.items, held);
      const hasMore = page.hasMore && (items.length > 0 || asked < IDLE_PAGES_LIMIT);
      if (items.length > 0 || !hasMore || this.reader !== reader) return { items, hasMore };
    }
  }

  private withoutRepeats(items: readonly Item[], held: readonly Item[]): readonly Item[] {
    const { keyOf } = this.options;
    if (!keyOf) return items;
    const known = new Set(held.map(keyOf));
    return items.filter((item) => {
      const key = keyOf(item);
      return !known.has(key) && known.add(key);
    });
  }
}
