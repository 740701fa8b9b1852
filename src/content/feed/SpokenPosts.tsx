import { postInOneLine } from '@/models/postPreview';
import type { FeedController } from '@/services/feeds/FeedController';
import { SpokenTurns } from '@/ui/pager/SpokenTurns';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

/** The post in view for those who hear the feed, and their way to the others. */
export function SpokenPosts({ feed }: { feed: FeedController }) {
  const place = useReactive(() => {
    const index = feed.activeIndex.value;
    const item = feed.items.value[index];
    const post = item?.post.value?.value;
    return {
      index,
      count: feed.items.value.length + 1,
      name: post ? `Post by ${postInOneLine(post)}` : item ? 'Post' : 'End of the feed',
    };
  });
  return (
    <SpokenTurns
      {...place}
      what="post"
      onTurn={(index) => feed.pager?.scrollTo(index, { animated: true })}
    />
  );
}
