import { apiPath, apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { HttpError } from '@/core/failures';
import { changeOptimistically } from '@/core/optimisticChange';
import { checkPayloadSuccess } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type ChatMessageModel, Comment } from '@/models';
import { doesReact, reactionAspect, showOwnReaction } from '@/models/emojiReactions';
import type { EmojiDescription } from '@/models/reactions';
import { fetchSingleComment } from '@/services/comments/fetchComment';

export type ReactionTarget = Ref<Comment> | Ref<ChatMessageModel>;

const isLocked = (error: unknown) => error instanceof HttpError && error.response?.status === 403;

/**
 * Reacts with an emoji, or takes that back. Shows it at once; what went wrong is told where
 * `canReport` still says that somebody looks.
 */
export async function toggleReaction(
  target: ReactionTarget,
  emoji: EmojiDescription,
  canReport: () => boolean = () => true,
): Promise<void> {
  const held = target.peek();
  const wanted = !doesReact(held, emoji);
  const send = async () => {
    const answer = await apiRequest(apiPath`/web/reactions/${wanted ? 'react' : 'unreact'}`, {
      data: {
        resource: held.typeName,
        resourceId: held.id,
        emojiId: emoji.id,
        timestamp: Date.now(),
      },
    });
    // The site has a newer reaction already, and the newest is shown.
    if (answer.notProcessed === true) return doesReact(held, emoji);
    checkPayloadSuccess(answer);
    return wanted;
  };
  try {
    await changeOptimistically(held.reactionChanges, reactionAspect(emoji), {
      read: () => doesReact(held, emoji),
      to: wanted,
      show: (reacts) => showOwnReaction(held, emoji, reacts),
      send,
      // Chat messages hear of it over the live connection.
      reread: held instanceof Comment ? () => fetchSingleComment(held.id) : undefined,
    });
  } catch (error) {
    if (canReport()) {
      const message =
        wanted && isLocked(error) ? "You haven't unlocked this reaction yet." : undefined;
      showErrorGrowl(error, { message });
    }
  }
}
