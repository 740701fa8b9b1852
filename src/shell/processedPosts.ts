import { tellOfPublished } from '@/content/post/tellOfPublished';
import { AppLogger } from '@/core/logger';
import { EmberlitPost } from '@/models';
import type { GridService } from '@/realtime/grid/service';

const logger = new AppLogger('Grid');

/** Tells people of their posts that the site has prepared, or that came out on schedule. */
export function tellOfProcessedPosts(grid: GridService): void {
  grid.onNotificationEvent('post-updated', ({ post_data, was_scheduled, was_published }) => {
    logger.info('Post finished processing.');
    const post = EmberlitPost.register(post_data);
    if (was_published === true) tellOfPublished(post, { wasScheduled: was_scheduled === true });
    else logger.warning('Skipping non-published post.');
  });
}
