import { apiPath, apiRequest } from '@/core/api';
import { PayloadError } from '@/core/failures';
import { checkPayloadSuccess } from '@/core/payload';
import { Ref } from '@/core/ref';
import { Comment, Subscription } from '@/models';

/** Pins the comment above the others, or lets it go. */
export async function togglePinnedComment(comment: Ref<Comment>): Promise<void> {
  const answer = await apiRequest(apiPath`/comments/pin/${comment.peek().id}`, { data: {} });
  checkPayloadSuccess(answer);
  Comment.registerNullable(answer.comment);
}

export async function removeComment(comment: Ref<Comment>): Promise<void> {
  checkPayloadSuccess(
    await apiRequest(apiPath`/comments/remove/${comment.peek().id}`, { data: {} }),
  );
}

/** Hears of new replies from now on, or no more. */
export async function toggleFollowedThread(comment: Ref<Comment>): Promise<void> {
  const { id, subscription } = comment.peek();
  const held = subscription.peek();
  const path = held
    ? apiPath`/comments/subscriptions/remove/${held.id}`
    : apiPath`/comments/subscriptions/add/${id}`;
  const answer = await apiRequest(path, { data: {} });
  checkPayloadSuccess(answer);
  const made = held ? null : Subscription.registerNullable(answer.subscription);
  if (!held && !made) throw new PayloadError('Could not process request.');
  comment.update((it) => {
    it.subscription = made ?? new Ref(null);
    return it;
  });
}
