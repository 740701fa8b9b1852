import { Ref } from '@/core/ref';
import {
  type EmojiDescription,
  type PendingReactions,
  ReactionCount,
  type ReactionCountDelta,
  type ReactionCounts,
} from './reactions';

/** Comments and chat messages. */
export interface Reactable {
  readonly reactionCounts: ReactionCounts;
  readonly pendingReactions: PendingReactions;
}

/** Changes how often an emoji was given; one that nobody gives any more goes, a new one comes last. */
export function changeReactionCount(
  counts: ReactionCounts,
  { id, imgUrl, prefix, shortName }: EmojiDescription,
  { by, didReact }: { by: number; didReact: boolean },
): void {
  const held = findReaction(counts, id);
  const count = (held?.peek().count ?? 0) + by;
  if (count < 1) {
    if (held) counts.update((list) => list.filter((entry) => entry.peek().id !== id));
    return;
  }
  const changed = ReactionCount.fromJson({
    id,
    img_url: imgUrl,
    prefix,
    short_name: shortName,
    count,
    did_react: didReact,
  });
  if (held) held.set(changed);
  else counts.update((list) => [...list, new Ref(changed)]);
}

export const findReaction = (counts: ReactionCounts, emojiId: number): Ref<ReactionCount> | null =>
  counts.peek().find((entry) => entry.peek().id === emojiId) ?? null;

/** Takes in what the site tells of others, and of the user's own doings on this device or another. */
export function applyRealtimeUpdate(
  { reactionCounts, pendingReactions }: Reactable,
  { emoji, addedBy, removedBy }: ReactionCountDelta,
  userId: number,
): void {
  const isUser = (id: number) => id === userId;
  let by = addedBy.length - removedBy.length;
  let own = addedBy.filter(isUser).length - removedBy.filter(isUser).length;
  if (own !== 0) {
    // What this device has shown already must not count twice.
    const shown = pendingReactions.get(emoji.id) ?? 0;
    pendingReactions.delete(emoji.id);
    by -= shown;
    own -= shown;
  }
  if (by === 0 && own === 0) return;
  const didReact = findReaction(reactionCounts, emoji.id)?.peek().didReact ?? false;
  changeReactionCount(reactionCounts, emoji, { by, didReact: own === 0 ? didReact : !didReact });
}
