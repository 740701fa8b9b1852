import { AppLogger } from '@/core/logger';
import type { EmberlitPost } from '@/models';
import { warmPictures } from '@/platform/pictureCache';
import type { FeedItem } from './FeedItem';

const logger = new AppLogger('Feed');

/** Fetches the pictures of posts that are about to be looked at, each post once. */
export class FeedPrecache {
  private readonly known = new Set<FeedItem>();

  warm(items: (FeedItem | undefined)[]): void {
    for (const item of items) {
      const post = item?.post.peek()?.peek();
      if (!item || !post || this.known.has(item)) continue;
      this.known.add(item);
      warmPictures(picturesOf(post)).catch((error) =>
        logger.info('Some pictures were not fetched ahead.', { error: String(error) }),
      );
    }
  }
}

/** Videos are read when they are played. */
function picturesOf(post: EmberlitPost): string[] {
  const items = post.media.peek().map((item) => item.peek());
  if (items.length === 0) return [];
  const pictures = items.filter(({ type }) => !/^(transcoded-video|video-manifest)$/.test(type));
  return [...pictures.map((item) => item.pictureUrl), post.displayUser.peek().imgAvatar];
}
