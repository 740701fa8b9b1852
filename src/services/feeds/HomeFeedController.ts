import { Debouncer } from '@/core/async';
import { Computed, type RefReaction, watchRef } from '@/core/reactions';
import { newlyFollowed } from '@/services/follows/follows';
import { currentShellStore, type HomeFeedTab, type ShellStore } from '@/services/shell/ShellStore';
import { markActivityViewed } from '../account/unreadCounts';
import { fypExperiment } from '../config/options';
import { FeedController } from './FeedController';

const JUMP_DELAY_MS = 300;

/** The feeds of the home tab, for as long as the main page lives. */
export class HomeFeedController {
  private readonly feeds = new Map<HomeFeedTab, FeedController>();
  private readonly reactions: RefReaction[];
  private readonly follows = newlyFollowed.subscribe(() => this.onFollowed());
  /** What staff have set. A value from afar may arrive while one reads, and holds from the next load on. */
  private readonly variant = new Computed(() =>
    fypExperiment.isOverrideActive ? fypExperiment.override.value : null,
  );
  /** They type it letter by letter. */
  private readonly soon = new Debouncer(500);
  private hasSeenFollowing = false;

  constructor(private readonly store: ShellStore) {
    this.reactions = [
      watchRef(store.homeFeedTab, () => this.onTabChanged()),
      watchRef(store.backPressTimer, () => this.onBackPressed()),
      watchRef(this.variant, () => this.soon.run(() => this.feeds.get('recommended')?.startOver())),
      watchRef(currentShellStore, () => {
        if (currentShellStore.peek() !== store) this.dispose();
      }),
    ];
    this.onTabChanged();
  }

  /** The feeds of a main page, made when they are first asked for. */
  static of(store: ShellStore): HomeFeedController {
    const feeds = made.get(store) ?? new HomeFeedController(store);
    made.set(store, feeds);
    return feeds;
  }

  feedOf(tab: HomeFeedTab): FeedController {
    const feed =
      this.feeds.get(tab) ??
      (tab === 'recommended' ? FeedController.forYou() : FeedController.forActivity());
    this.feeds.set(tab, feed);
    return feed;
  }

  isOpen(tab: HomeFeedTab): boolean {
    return this.feeds.has(tab);
  }

  get activeFeed(): FeedController {
    return this.feedOf(this.store.homeFeedTab.peek());
  }

  onRefresh(tab: HomeFeedTab): void {
    if (tab === 'following') markActivityViewed();
  }

  private onTabChanged(): void {
    const tab = this.store.homeFeedTab.peek();
    const feed = this.feeds.get(tab);
    if (feed?.errors.issue.peek()) void feed.reload();
    if (tab !== 'following' || this.hasSeenFollowing) return;
    this.hasSeenFollowing = true;
    markActivityViewed();
  }

  /** Reads an empty "following" feed anew: whoever follows somebody or a game expects to see posts. */
  private onFollowed(): void {
    const feed = this.feeds.get('following');
    const isEmpty = feed?.hasReachedEnd && feed.items.peek().length === 0;
    if (isEmpty && !feed.isRefreshing.peek()) void feed.reload();
  }

  /** The first press of Back on For You leads to its top; the second leaves the app. */
  private onBackPressed(): void {
    if (!this.store.backPressTimer.peek()) return;
    setTimeout(() => this.feeds.get('recommended')?.onReselect({ animated: false }), JUMP_DELAY_MS);
  }

  private dispose(): void {
    this.follows.cancel();
    this.variant.dispose();
    this.soon.cancel();
    for (const reaction of this.reactions) reaction.dispose();
    for (const feed of this.feeds.values()) feed.detach();
    this.feeds.clear();
    made.delete(this.store);
  }
}

const made = new WeakMap<ShellStore, HomeFeedController>();
