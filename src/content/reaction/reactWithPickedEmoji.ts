import { type ReactionTarget, toggleReaction } from '@/services/reactions/toggleReaction';
import { pickReactionEmoji } from '../emoji/picker/showEmojiPicker';

/** Lets the user pick an emoji and reacts with it; who leaves the picker has changed nothing. */
export async function reactWithPickedEmoji(
  target: ReactionTarget,
  canReport?: () => boolean,
): Promise<void> {
  const { typeName, id } = target.peek();
  const emoji = await pickReactionEmoji({ kind: 'resource', type: typeName, id });
  if (emoji) await toggleReaction(target, emoji, canReport);
}
