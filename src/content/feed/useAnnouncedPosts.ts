/*
 * Speaks a line about the active post when the feed's active item changes, provided the feed is
 * visible and the post is there. Just the item is watched, so a post that arrives later is not
 * announced by its arrival.
 */
import { useEffect } from 'react';
import { watchRefs } from '@/core/reactions';
import { postInOneLine } from '@/models/postPreview';
import { announce } from '@/platform/announce';
import type { FeedStage } from './FeedStage';

/** Tells screen readers which post a swipe has led to. */
export function useAnnouncedPosts({ feed, isVisible }: FeedStage): void {
  useEffect(() => {
    const reaction = watchRefs([feed.activeItem], () => {
      const post = feed.activeItem.peek()?.post.peek()?.peek();
      if (!post || !isVisible.peek()) return;
      announce(`Post by ${postInOneLine(post)}`, { interrupts: true });
    });
    return () => reaction.dispose();
  }, [feed, isVisible]);
}
