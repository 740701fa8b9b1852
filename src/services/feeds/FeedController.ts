/*
 * `FeedView` shows a feed as pages; `usePostTiles`, or `postTiles` for any number of feeds, gives
 * a `listTab` or `PagedListView` what makes it a grid of tiles. A tapped tile opens a
 * `DarkHeaderFeedPage` of the same feed at that post (`openProfilePostsPage` and its like), and
 * Back leads to the grid where it was. A removed post leaves every feed that lives, and
 * a published one comes into those of where it stands (`services/posts/showPublished`).
 */

import { trackEvent } from '@/core/analytics';
import { apiPath } from '@/core/api';
import { announceTogether } from '@/core/listeners';
import { PagedList } from '@/core/paging/PagedList';
import type { PageStrategy } from '@/core/paging/pageStrategies';
import { type RefReaction, watchRefs } from '@/core/reactions';
import { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { fypExperiment } from '../config/options';
import { FeedContext } from './FeedContext';
import { FeedItem } from './FeedItem';
import { FeedPrecache } from './FeedPrecache';
import { type FeedSource, feedPages } from './feedPages';

export type FeedSort = 'hot' | 'new';

/** The controls of the view that shows a feed. */
export interface FeedPagerHandle {
  scrollTo(index: number, options: { animated: boolean }): void;
  /** Reads the feed anew, as pulling it down does. */
  refresh(): void;
}

interface FeedOptions {
  sort?: FeedSort;
  /** Entries that the feed begins with, whatever the site answers. */
  opening?: readonly FeedItem[];
}

const IDLE_PAGES = { limit: 4, areTheEnd: false };

/**
 * One feed of posts: what it holds, where it is read from, and which post is in focus. It lives
 * until whoever made it calls `detach`.
 */
export class FeedController {
  private static lastId = 0;
  /** Every feed that somebody may still look at. */
  static readonly live = new Set<FeedController>();

  /** Tells it from other feeds, also of the same posts. */
  readonly id = ++FeedController.lastId;
  readonly activeIndex = new Ref(0);
  readonly activeItem = new Ref<FeedItem | null>(null);
  /** The pager rests on a whole page. */
  readonly isSettled = new Ref(true);
  /** The post that the owner of the feed's page keeps above the others. */
  readonly pinnedPost = new Ref<Ref<EmberlitPost> | null>(null);
  /** While anyone holds the feed, it can't be swiped. */
  readonly holds = new Ref<ReadonlySet<object>>(new Set());
  readonly sort: FeedSort;
  pager: FeedPagerHandle | null = null;

  /** For views that show it as a list. */
  readonly list: PagedList<FeedItem>;
  private readonly focusReaction: RefReaction;
  private readonly precache = new FeedPrecache();
  /** Entries that people put first, wherever the site has their posts. */
  private readonly putFirst = new WeakSet<FeedItem>();
  private timesLoadedMore = 0;

  constructor(
    readonly context: FeedContext,
    source: FeedSource,
    { sort = 'hot', opening = [] }: FeedOptions = {},
  ) {
    this.sort = sort;
    const posts = feedPages(source, () => this.trackFurtherPage());
    this.list = new PagedList(this.toItems(posts, opening), { idlePages: IDLE_PAGES });
    if (opening.length > 0) {
      this.list.items.set(opening);
      this.list.isLoaded.set(true);
    }
    this.focusReaction = watchRefs([this.activeIndex, this.items], () => this.focus());
    this.focus();
    FeedController.live.add(this);
    void this.reload();
  }

  static forYou(): FeedController {
    return new FeedController(FeedContext.forYou, {
      firstPage: () => {
        fypExperiment.logEngagement();
        return apiPath`/web/posts/for-you?exp-fyp=${fypExperiment.value}`;
      },
    });
  }

  static forActivity(): FeedController {
    return new FeedController(FeedContext.following, {
      firstPage: () => '/web/dash/activity/activity',
      furtherPages: () => '/web/dash/activity/more/activity',
    });
  }

  static forGame(id: number): FeedController {
    return new FeedController(FeedContext.game(id), {
      firstPage: () => apiPath`/web/posts/fetch/game/${id}?tab=active`,
      firstPageSize: 12,
    });
  }

  static forUserPosts(id: number): FeedController {
    return new FeedController(FeedContext.user(id), {
      firstPage: () => apiPath`/web/posts/fetch/user/${id}?tab=active`,
      firstPageSize: 12,
    });
  }

  static forUserDrafts(id: number): FeedController {
    return new FeedController(FeedContext.userDrafts(id), {
      firstPage: () => apiPath`/web/posts/fetch/user/${id}?tab=draft`,
      firstPageSize: 12,
    });
  }

  static forUserLikes(id: number): FeedController {
    return new FeedController(FeedContext.userLikes(id), {
      firstPage: () => apiPath`/web/posts/fetch/user-likes/${id}?tab=active`,
      firstPageSize: 12,
    });
  }

  static forSearch(query: string): FeedController {
    return new FeedController(FeedContext.search(query), {
      firstPage: () => apiPath`/web/posts/fetch/search/${query}?post-feed-use-offset=1`,
      firstPageSize: 12,
      startScrollId: 0,
    });
  }

  /** `extraQuery` goes on with what the community's page was opened with. */
  static forCommunity(
    path: string,
    channel: string,
    {
      sort = 'hot',
      extraQuery = {},
    }: { sort?: FeedSort; extraQuery?: Record<string, string> } = {},
  ): FeedController {
    const more = () => Object.entries(extraQuery).map(([key, value]) => apiPath`&${key}=${value}`);
    const firstPage = () =>
      apiPath`/web/posts/fetch/community/${path}?channels[]=${sort}&channels[]=${channel}` +
      more().join('');
    const context = FeedContext.community(channel, path);
    return new FeedController(context, { firstPage, firstPageSize: 12 }, { sort });
  }

  static forRealm(path: string): FeedController {
    return new FeedController(FeedContext.realm(path), {
      firstPage: () => apiPath`/web/posts/fetch/realm/${path}`,
    });
  }

  /** A feed that begins with an opened post and goes on with others like it. */
  static forRecommendations(postId: number, opening: readonly FeedItem[]): FeedController {
    const source: FeedSource = {
      firstPage: () => apiPath`/web/posts/recommendations/${postId}`,
      furtherPages: () => '/web/posts/for-you',
      isChosenBySite: true,
    };
    return new FeedController(FeedContext.postFeed(postId), source, { opening });
  }

  /** Takes a post out of every open feed, or out of those that are one and the same. */
  static removeFromAllFeeds(post: Ref<EmberlitPost>, context?: FeedContext): void {
    for (const feed of FeedController.live) {
      if (!context || feed.context.equals(context)) feed.removePost(post);
    }
  }

  /**
   * Shows a post that was just published in every open feed of where it stands now, or one that came
   * to another place in the feeds of that.
   */
  static addToFeeds(post: Ref<EmberlitPost>, context?: FeedContext): void {
    for (const feed of FeedController.live) {
      const isItsPlace = context ? feed.context.equals(context) : feed.context.holds(post.peek());
      if (isItsPlace) feed.addPost(post);
    }
  }

  get items(): Ref<readonly FeedItem[]> {
    return this.list.items;
  }

  /** Whether the first page has come, even if it is empty. */
  get isLoaded(): Ref<boolean> {
    return this.list.isLoaded;
  }

  get isRefreshing(): Ref<boolean> {
    return this.list.isRefreshing;
  }

  get isLoadingMore(): Ref<boolean> {
    return this.list.isLoadingMore;
  }

  /** The reason why there is no first page. */
  get errors() {
    return this.list.errors;
  }

  /** The site did not answer what was asked last. */
  get hasFailed(): boolean {
    return this.list.hasFailedMore.value || this.list.hasFailedRefresh.value;
  }

  get hasReachedEnd(): boolean {
    return this.list.isLoaded.value && !this.list.hasMore.value;
  }

  get canLoadMore(): boolean {
    return this.list.isLoaded.value && this.list.canLoadMore;
  }

  /** One page for each post, and the one that tells how it goes on. */
  get pageCount(): number {
    return this.items.value.length + 1;
  }

  readonly reload = async (): Promise<void> => {
    await this.list.refresh();
    if (!this.list.hasFailedRefresh.peek()) this.maybeLoadMore();
  };

  /** Reads the feed from its top, when its source has changed. */
  startOver(): void {
    this.activeIndex.set(0);
    this.pager?.scrollTo(0, { animated: false });
    void this.reload();
  }

  readonly loadMore = async (): Promise<void> => {
    const before = this.items.peek().length;
    await this.list.loadMore();
    if (this.items.peek().length > before) this.maybeLoadMore();
  };

  /** The next posts are asked for while there is still one to look at. */
  maybeLoadMore(): void {
    if (this.activeIndex.peek() >= this.items.peek().length - 1 && this.canLoadMore) {
      void this.loadMore();
    }
  }

  /** Told by the pager when another page comes into focus. */
  onPageChanged(index: number): void {
    const before = this.activeIndex.peek();
    if (index === before) return;
    const direction = index > before ? 'next' : 'previous';
    trackEvent(`fs_feed_swipe_${direction}`, { feed_tag: this.context.key });
    this.activeIndex.set(index);
    this.maybeLoadMore();
  }

  private addPost(post: Ref<EmberlitPost>): void {
    // It would stand there alone if the first page doesn't come.
    if (!this.isLoaded.peek()) {
      void this.reload().then(() => this.isLoaded.peek() && this.addPost(post));
      return;
    }
    const active = this.activeItem.peek();
    const item = new FeedItem(post);
    this.putFirst.add(item);
    announceTogether(() => {
      this.list.addFirst(item, {
        keyOf: (item) => item.post.peek()?.peek().id,
        isPinned: (item) => item.post.peek()?.peek().id === this.pinnedPost.peek()?.peek().id,
      });
      // The new post moves all others down: stay with the one that is being looked at.
      if (active) this.activeIndex.set(this.items.peek().indexOf(active));
    });
  }

  removePost(post: Ref<EmberlitPost>): void {
    const { id } = post.peek();
    const isIt = (held: FeedItem) => held.post.peek()?.peek().id === id;
    for (const item of this.items.peek().filter(isIt)) this.removeItem(item);
    // A refresh that is on its way may still bring it.
    this.list.removeWhere(isIt);
  }

  removeItem(item: FeedItem): void {
    const items = this.items.peek();
    const index = items.indexOf(item);
    if (index < 0) return;
    const isAbove = index < this.activeIndex.peek();
    // The feed's last post is removed while it is looked at: show the one before, not the page that
    // ends the feed.
    const before = items[index - 1];
    if (before && item === this.activeItem.peek() && item === items.at(-1) && this.hasReachedEnd) {
      this.jumpToItem(before);
    }
    this.list.removeWhere((held) => held === item);
    if (isAbove) this.activeIndex.set(this.activeIndex.peek() - 1);
    this.maybeLoadMore();
  }

  /** Shows an entry that was tapped in a list. */
  jumpToItem(item: FeedItem): void {
    const index = this.items.peek().indexOf(item);
    if (index < 0) return;
    this.activeIndex.set(index);
    this.pager?.scrollTo(index, { animated: false });
  }

  /** Scrolls up and refreshes, when the user taps the tab or link of the feed that they are in. */
  onReselect({ animated = true } = {}): void {
    // A feed that failed has no pages to pull down.
    if (this.errors.issue.peek()) void this.reload();
    this.pager?.scrollTo(0, { animated });
    this.pager?.refresh();
  }

  /** Keeps the feed from being swiped until the returned function is called. */
  hold(): () => void {
    const hold = {};
    this.holds.set(new Set(this.holds.peek()).add(hold));
    return () => this.holds.set(new Set([...this.holds.peek()].filter((other) => other !== hold)));
  }

  /** Nobody looks at the feed any more. */
  detach(): void {
    FeedController.live.delete(this);
    this.focusReaction.dispose();
  }

  private toItems(
    posts: PageStrategy<Ref<EmberlitPost>>,
    opening: readonly FeedItem[],
  ): PageStrategy<FeedItem> {
    return () => {
      const read = posts();
      let isFirst = true;
      return async () => {
        const { items, hasMore } = await read([]);
        const pinned = items.findLast((post) => post.peek().isPinned);
        // A first page also tells that nothing is pinned any more.
        if (pinned || isFirst) this.pinnedPost.set(pinned ?? null);
        const page = isFirst ? this.firstItems(items, opening) : this.nextItems(items);
        isFirst = false;
        return { items: page, hasMore };
      };
    };
  }

  /**
   * A post that was there keeps its page, with all that has come for it. The view follows that page:
   * not so at the top, where people want to see what is new above it.
   */
  private firstItems(
    posts: readonly Ref<EmberlitPost>[],
    opening: readonly FeedItem[],
  ): FeedItem[] {
    const shown = this.items.peek();
    // What was removed since stays away.
    const first = opening.filter((item) => shown.includes(item));
    const held = shown.filter((item) => !first.includes(item));
    const top = this.activeIndex.peek() === 0 ? shown[0] : null;
    const keptItem = (post: Ref<EmberlitPost>, i: number) =>
      held.find((item) => item.post.peek() === post && (i === 0 || item !== top));
    return [...first, ...posts.map((post, i) => keptItem(post, i) ?? new FeedItem(post))];
  }

  /** A post that people have put first doesn't come again where the site has it. */
  private nextItems(posts: readonly Ref<EmberlitPost>[]): FeedItem[] {
    const putFirst = this.items.peek().filter((item) => this.putFirst.has(item));
    const isNew = (post: Ref<EmberlitPost>) => putFirst.every((item) => item.post.peek() !== post);
    return posts.filter(isNew).map((post) => new FeedItem(post));
  }

  private focus(): void {
    const items = this.items.peek();
    const index = this.activeIndex.peek();
    this.activeItem.set(items[index] ?? null);
    this.precache.warm([items[index], items[index + 1]]);
  }

  private trackFurtherPage(): void {
    this.timesLoadedMore++;
    trackEvent('feed_load_more', {
      context: this.context.kind,
      times_loaded: this.timesLoadedMore,
    });
  }
}
