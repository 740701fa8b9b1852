import { tellOfPublished } from '@/content/post/tellOfPublished';
import type { Ref } from '@/core/ref';
import { getService } from '@/core/services';
import { isGone } from '@/core/untilAnswered';
import type { EmberlitPost } from '@/models';
import { holdUser } from '@/models/currentUser';
import { GridService } from '@/realtime/grid/service';
import { fetchPost } from '@/services/posts/fetchPost';
import { PostEventsService } from '@/services/posts/PostEventsService';

/**
 * Tells of a post once the site has prepared it. An event does so as well (`processedPosts`), but
 * doesn't reach people who leave the app meanwhile: the site is asked each time that they are back.
 */
export function awaitPost(post: Ref<EmberlitPost>): void {
  const isSameUser = holdUser();
  let isAwaited = true;
  const stop = () => {
    isAwaited = false;
    publications.cancel();
    stopListening();
  };
  const publications = PostEventsService.instance.postPublished.subscribe((published) => {
    if (published === post) stop();
  });
  const stopListening = getService(GridService).onReconnected(async () => {
    if (!isSameUser()) return stop();
    const isRemoved = await isGone(fetchPost({ post }));
    if (!isAwaited || !isSameUser()) return;
    const { isProcessing, status } = post.peek();
    if (isRemoved || status !== 'active') stop();
    else if (!isProcessing) tellOfPublished(post);
  });
}
