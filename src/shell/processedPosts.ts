import { AppLogger } from '@/core/logger';
import { EmberlitPost } from '@/models';
import { openPostPage } from '@/pages/posts';
import type { GridService } from '@/realtime/grid/service';
import { PostEventsService } from '@/services/posts/PostEventsService';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

const logger = new AppLogger('Grid');

/** Without the code the post shows after the next refresh. */
const ignore = () => {};

/** Tells people when a post of theirs is out, which may be long after they have sent it. */
export function tellOfProcessedPosts(grid: GridService): void {
  grid.onNotificationEvent('post-updated', ({ post_data, was_scheduled, was_published }) => {
    logger.info('Post finished processing.');
    const post = EmberlitPost.register(post_data);
    if (was_published !== true) {
      logger.warning('Skipping non-published post.');
      return;
    }
    PostEventsService.instance.postPublished.emit(post);
    // Its author may be reading something else by now, and stays there.
    void import('@/services/feeds/FeedController').then(
      ({ FeedController }) => FeedController.addToFeeds(post),
      ignore,
    );
    const scheduled = was_scheduled === true;
    showGrowlSnackbar('success', {
      message: scheduled ? 'Your scheduled post was published!' : 'Your post was published!',
      onTap: () => void openPostPage('gridNotification', { post }),
    });
  });
}
