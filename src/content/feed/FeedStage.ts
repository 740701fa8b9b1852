import { Ref } from '@/core/ref';
import type { FeedController } from '@/services/feeds/FeedController';
import type { FeedItem } from '@/services/feeds/FeedItem';
import { createValueScope } from '@/ui/reactive/ValueScope';
import type { FeedItemController } from './FeedItemController';

/** One feed on screen: what its pages, and what lies over them, know of each other. */
export class FeedStage {
  /** Whether anybody can see the feed right now: nothing plays otherwise. */
  readonly isVisible = new Ref(false);
  private readonly pages = new Ref<ReadonlyMap<FeedItem, FeedItemController>>(new Map());

  constructor(readonly feed: FeedController) {}

  /** Of the post in focus; none before its page stands. A tracked read. */
  get activePage(): FeedItemController | null {
    const item = this.feed.activeItem.value;
    return (item && this.pages.value.get(item)) ?? null;
  }

  /** A post page shows up here while it is mounted; call the returned function when it goes. */
  publish(page: FeedItemController): () => void {
    this.pages.set(new Map(this.pages.peek()).set(page.item, page));
    return () => {
      const held = this.pages.peek();
      // The same item may have got a new page by now.
      if (held.get(page.item) !== page) return;
      this.pages.set(new Map([...held].filter(([item]) => item !== page.item)));
    };
  }
}

export const FeedStageScope = createValueScope<FeedStage>('FeedStage');
