import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { openPostPage } from '@/pages/posts';
import { PostEventsService } from '@/services/posts/PostEventsService';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

/** Without the code the post shows after the next refresh. */
const ignore = () => {};

/** Tells people that a post of theirs is out, which may be long after they have sent it. */
export function tellOfPublished(post: Ref<EmberlitPost>, { wasScheduled = false } = {}): void {
  PostEventsService.instance.postPublished.emit(post);
  // Its author may be reading something else by now, and stays there.
  void import('@/services/feeds/FeedController').then(
    ({ FeedController }) => FeedController.addToFeeds(post),
    ignore,
  );
  showGrowlSnackbar('success', {
    message: wasScheduled ? 'Your scheduled post was published!' : 'Your post was published!',
    onTap: () => void openPostPage('gridNotification', { post }),
  });
}
