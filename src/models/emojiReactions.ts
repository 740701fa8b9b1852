import { announceTogether } from '@/core/listeners';
import { keepNewerChange } from '@/core/optimisticChange';
import { Ref } from '@/core/ref';
import {
  type EmojiDescription,
  ReactionCount,
  type ReactionCountDelta,
  type ReactionCounts,
} from './reactions';

/** Comments and chat messages. */
export interface Reactable {
  readonly reactionCounts: ReactionCounts;
  /** The user's own reactions that are on their way to the site are kept under this. */
  readonly reactionChanges: object;
}

/** The name of one emoji among the open changes (`core/optimisticChange`). */
export const reactionAspect = ({ id }: Pick<EmojiDescription, 'id'>): string => `emoji ${id}`;

const findReaction = ({ reactionCounts }: Reactable, emojiId: number): Ref<ReactionCount> | null =>
  reactionCounts.peek().find((entry) => entry.peek().id === emojiId) ?? null;

export const doesReact = (target: Reactable, { id }: Pick<EmojiDescription, 'id'>): boolean =>
  findReaction(target, id)?.peek().didReact ?? false;

/** Puts the user's own reaction in place, and counts it. */
export function showOwnReaction(
  target: Reactable,
  emoji: EmojiDescription,
  didReact: boolean,
): void {
  const by = Number(didReact) - Number(doesReact(target, emoji));
  if (by !== 0) changeReactionCount(target, emoji, { by, didReact });
}

/** An emoji that nobody gives any more goes, a new one comes last. */
function changeReactionCount(
  target: Reactable,
  { id, imgUrl, prefix, shortName }: EmojiDescription,
  { by, didReact }: { by: number; didReact: boolean },
): void {
  const { reactionCounts } = target;
  const held = findReaction(target, id);
  const count = (held?.peek().count ?? 0) + by;
  if (count < 1) {
    if (held) reactionCounts.update((list) => list.filter((entry) => entry !== held));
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
  else reactionCounts.update((list) => [...list, new Ref(changed)]);
}

/**
 * Takes in what the site tells of others, and of the user's own doings on this device or another.
 * Events get lost with a connection, so one of the user's own says how things are: it never turns
 * round what is shown.
 */
export function applyRealtimeUpdate(
  target: Reactable,
  { emoji, addedBy, removedBy }: ReactionCountDelta,
  userId: number,
): void {
  const isOther = (id: number) => id !== userId;
  const added = addedBy.filter(isOther).length;
  const removed = removedBy.filter(isOther).length;
  const own = addedBy.length - added - (removedBy.length - removed);
  announceTogether(() => {
    if (added !== removed) {
      const didReact = doesReact(target, emoji);
      changeReactionCount(target, emoji, { by: added - removed, didReact });
    }
    if (own === 0) return;
    showOwnReaction(target, emoji, own > 0);
    keepNewerChange(target.reactionChanges, reactionAspect(emoji));
  });
}
