import { Ref } from '@/core/ref';
import type { FeedController } from '@/services/feeds/FeedController';
import type { FeedItem } from '@/services/feeds/FeedItem';
import type { AppVideoController } from '@/ui/video/AppVideoController';

/** What one post page of a feed shares with what lies over the feed. Lives as long as the page. */
export class FeedItemController {
  /** The media item that the page shows, counted from 0. */
  readonly mediaPage = new Ref(0);
  readonly video = new Ref<AppVideoController | null>(null);
  /** How much of what lies over the post is seen: 1 at rest, 0 while the post fills the screen. */
  readonly fade = new Ref(1);

  constructor(
    readonly feed: FeedController,
    readonly item: FeedItem,
  ) {}

  /** Whether this is the post in focus; a tracked read. */
  get isActive(): boolean {
    const active = this.feed.activeItem.value?.post.value;
    return !!active && active.value.id === this.item.post.value?.value.id;
  }

  dispose(): void {}
}
