import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { illustrations } from '@/ui/assets/illustrations';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { PostPollView } from './PostPollView';

/** The poll may be taken from the post while its sheet is open. */
export function PollSheetContent({ post }: { post: Ref<EmberlitPost> }) {
  const { poll, id } = useReactive(() => {
    const poll = presentRef(post.value.poll);
    return { poll, id: poll?.value.id };
  });
  if (!poll) {
    return (
      <EmptyState
        illustration={illustrations.noCommentsSmall}
        message="We couldn't find the poll you were looking for."
      />
    );
  }
  return <PostPollView key={id} post={post} poll={poll} />;
}
