/*
 * Sends pin, removal and subscription changes for one comment through `unlessDone`, each with a
 * check that reads the comment again to tell whether the change was made.
 */
import { apiPath, apiRequest } from '@/core/api';
import { PayloadError } from '@/core/failures';
import { checkPayloadSuccess } from '@/core/payload';
import { Ref } from '@/core/ref';
import { isGone, unlessDone } from '@/core/untilAnswered';
import { Comment, Subscription } from '@/models';
import { fetchSingleComment } from './fetchComment';

/** Pins the comment above the others, or lets it go. */
export async function togglePinnedComment(comment: Ref<Comment>): Promise<void> {
  // Must be taken before the request: the check compares it with a fresh read, so a pinned comment
  // counts as toggled once it reads as unpinned.
  const { id, isPinned } = comment.peek();
  const send = async () => {
    const answer = await apiRequest(apiPath`/comments/pin/${id}`, { data: {} });
    checkPayloadSuccess(answer);
    Comment.registerNullable(answer.comment);
  };
  await unlessDone(send, async () => {
    await fetchSingleComment(id);
    return comment.peek().isPinned !== isPinned;
  });
}

export async function removeComment(comment: Ref<Comment>): Promise<void> {
  const { id } = comment.peek();
  await unlessDone(
    async () =>
      checkPayloadSuccess(await apiRequest(apiPath`/comments/remove/${id}`, { data: {} })),
    () => isGone(fetchSingleComment(id)),
  );
}

/** Hears of new replies from now on, or no more. */
export async function toggleFollowedThread(comment: Ref<Comment>): Promise<void> {
  const { id, subscription } = comment.peek();
  const held = subscription.peek();
  const path = held
    ? apiPath`/comments/subscriptions/remove/${held.id}`
    : apiPath`/comments/subscriptions/add/${id}`;
  const send = async () => {
    const answer = await apiRequest(path, { data: {} });
    checkPayloadSuccess(answer);
    const made = held ? null : Subscription.registerNullable(answer.subscription);
    // A new subscription has to come back, since its id is what a later removal sends. Removing
    // needs nothing but success.
    if (!held && !made) throw new PayloadError('Could not process request.');
    comment.update((it) => {
      // Without a subscription the field still holds a ref, because its readers call `peek()` on
      // the field itself.
      it.subscription = made ?? new Ref(null);
      return it;
    });
  };
  await unlessDone(send, async () => {
    await fetchSingleComment(id);
    return Boolean(comment.peek().subscription.peek()) !== Boolean(held);
  });
}
