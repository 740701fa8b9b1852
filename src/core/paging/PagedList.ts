/*
 * Page numbers, positions and scroll ids are strategies of one loader (`pageStrategies`). It
 * sends one request at a time, drops late answers of an older refresh or query, and keeps its
 * rows when a page or a refresh fails; that can be tried again, and goes on by itself once the
 * device is online, a refresh only where its top is looked at (`FailedRefreshRow`). When a list
 * ends is part of its strategy, so that none asks for ever.
 */

import { ErrorController, showErrorGrowl } from '@/core/errors';
import { Ref } from '@/core/ref';
import type { Page, PageReader, PageStrategy } from './pageStrategies';

/** How a list goes on when page after page brings nothing new. */
interface IdlePages {
  /** How many in a row are read before it gives up. */
  limit: number;
  /** Whether that is the end; otherwise it can be asked again. */
  areTheEnd: boolean;
}

type Edit<Item> = (items: readonly Item[]) => readonly Item[];

interface PagedListOptions<Item> {
  /** The key of an item. Items whose key is already in the list are left out. */
  keyOf?: (item: Item) => unknown;
  /** How many pages without a new item end the list; 10 by default. */
  idlePages?: IdlePages;
  /** A failed refresh leaves even an empty list as it was, with what it shows in place of rows. */
  keepsEmpty?: boolean;
}

interface FirstPlace<Item> {
  /** The key that finds the item in the list, if it isn't the list's own `keyOf`. */
  keyOf?: (item: Item) => unknown;
  isPinned?: (item: Item) => boolean;
}

const nothing = () => false;
const itself = (item: unknown) => item;
const REPEATING: IdlePages = { limit: 10, areTheEnd: true };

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
  /** The first page is on its way, with or without rows of an earlier one. */
  readonly isRefreshing = new Ref(false);
  /** The last refresh did not come; the rows stay, and it can be asked for again. */
  readonly hasFailedRefresh = new Ref(false);
  /** Why there is no first page. */
  readonly errors = new ErrorController(() => this.refresh());
  /** Reads what follows the rows that are shown. */
  private reader: PageReader<Item> | null = null;
  /** Takes its place as soon as its first page has come. */
  private nextReader: PageReader<Item> | null = null;
  private refreshing: Promise<void> | null = null;
  /**
   * Changes made while a first page was on its way. They are repeated on it, since it may not know
   * of them.
   */
  private edits: Edit<Item>[] = [];
  private removed = 0;

  constructor(
    private strategy: PageStrategy<Item>,
    private readonly options: PagedListOptions<Item> = {},
  ) {}

  /** Reads something else from now on: another query, another sort. */
  readFrom(strategy: PageStrategy<Item>): Promise<void> {
    this.strategy = strategy;
    this.reader = null;
    this.refreshing = null;
    this.isLoadingMore.set(false);
    this.items.set([]);
    this.isLoaded.set(false);
    this.hasFailedRefresh.set(false);
    this.errors.issue.set(null);
    return this.refresh();
  }

  /** Reads the first page again, and shows it in place of what is there. */
  readonly refresh = (): Promise<void> => this.start({ keepsRest: false });

  /**
   * The same for somebody who is further down: the rows that follow the first page stay, where that
   * still leads to them.
   */
  readonly catchUp = (): Promise<void> => this.start({ keepsRest: true });

  private start({ keepsRest }: { keepsRest: boolean }): Promise<void> {
    if (this.refreshing) return this.refreshing;
    this.isRefreshing.set(true);
    // A page that is opened again begins with a load; one where "Retry" was tapped stays as it is.
    if (!this.errors.retrying.peek()) this.errors.issue.set(null);
    const refreshing = this.readFirst(keepsRest).finally(() => {
      if (this.refreshing !== refreshing) return;
      this.refreshing = null;
      this.isRefreshing.set(false);
    });
    this.refreshing = refreshing;
    return refreshing;
  }

  /** Whether `loadMore` would ask the site; a tracked read. */
  get canLoadMore(): boolean {
    const isBusy = this.isRefreshing.value || this.isLoadingMore.value;
    return !isBusy && this.hasMore.value;
  }

  /**
   * Whether the next page comes by itself as one scrolls; a tracked read. Where rows of a list's own
   * wait for a first page that didn't come, somebody has to ask for it.
   */
  get followsScroll(): boolean {
    const hasPages = this.reader !== null || !this.hasFailedRefresh.value;
    return this.hasMore.value && hasPages;
  }

  /** Reads the next page, unless one is on its way or there is none. */
  readonly loadMore = async (): Promise<void> => {
    const reader = this.reader;
    if (this.refreshing || this.isLoadingMore.peek() || !this.hasMore.peek()) return;
    // A list can begin with items of its own, and then its first page did not come.
    if (!reader) return this.refresh();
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

  /** Shows an item that was just made, unless it is there already, above all but what is pinned. */
  addFirst(item: Item, { keyOf = this.keyOf, isPinned = nothing }: FirstPlace<Item> = {}): void {
    this.edit((items) => {
      if (items.some((held) => keyOf(held) === keyOf(item))) return items;
      const above = items.filter(isPinned);
      return [...above, item, ...items.filter((held) => !above.includes(held))];
    });
  }

  /** Takes items out that are gone: removed, blocked, left. */
  removeWhere(test: (item: Item) => boolean): void {
    this.removed += this.items.peek().filter(test).length;
    this.edit((items) => (items.some(test) ? items.filter((item) => !test(item)) : items));
  }

  private readonly keyOf = (item: Item): unknown => (this.options.keyOf ?? itself)(item);

  private edit(change: Edit<Item>): void {
    if (this.refreshing) this.edits.push(change);
    const items = this.items.peek();
    const changed = change(items);
    if (changed !== items) this.items.set(changed);
  }

  private async readFirst(keepsRest: boolean): Promise<void> {
    const reader = this.strategy();
    this.nextReader = reader;
    this.edits = [];
    this.hasFailedMore.set(false);
    try {
      const page = await this.readNew(reader, []);
      if (this.nextReader !== reader) return;
      const rest = keepsRest && page.hasMore ? this.rowsAfter(page.items) : [];
      if (rest.length === 0) {
        this.reader = reader;
        this.isLoadingMore.set(false);
        this.hasFailedMore.set(false);
        this.hasMore.set(page.hasMore);
      }
      const items: readonly Item[] = [...page.items, ...rest];
      this.items.set(this.edits.reduce((held, change) => change(held), items));
      this.isLoaded.set(true);
      this.hasFailedRefresh.set(false);
      this.errors.issue.set(null);
    } catch (error) {
      if (this.nextReader !== reader) return;
      // The rows of an earlier page stay, and so does what follows them.
      if (!this.reader) this.hasMore.set(true);
      const isKept = this.options.keepsEmpty === true && this.isLoaded.peek();
      const isShown = isKept || this.items.peek().length > 0;
      this.hasFailedRefresh.set(isShown);
      this.errors.setUnlessLoaded(error, isShown);
    }
  }

  /** What the list goes on with behind the last item of a page. */
  private rowsAfter(page: readonly Item[]): readonly Item[] {
    const keys = page.map(this.keyOf);
    const held = this.items.peek();
    const last = held.findIndex((item) => this.keyOf(item) === keys.at(-1));
    return last < 0 ? [] : held.slice(last + 1).filter((item) => !keys.includes(this.keyOf(item)));
  }

  /** Reads on until there is something new to show, or no more. */
  private async readNew(reader: PageReader<Item>, held: readonly Item[]): Promise<Page<Item>> {
    const { limit, areTheEnd } = this.options.idlePages ?? REPEATING;
    for (let asked = 1; ; asked++) {
      const page = await reader(held, this.removed);
      const items = this.withoutRepeats(page.items, held);
      const isWanted = reader === this.reader || reader === this.nextReader;
      if (items.length > 0 || !page.hasMore || !isWanted) return { ...page, items };
      if (asked >= limit) return { items, hasMore: !areTheEnd };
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
