import type { Emoji } from '@/models';

export interface EmojiPickerCellProps {
  /** Null for a place whose emoji isn't known, being locked or still on its way. */
  emoji: Emoji | null;
  locked?: boolean;
  /** Says what a locked cell means when it is tapped. */
  explainsLock?: boolean;
  onSelect: () => void;
}

export const LOCKED = "You haven't unlocked this yet.";

/** How the emoji is written in a text. */
export const writtenAs = (emoji: Emoji | null): string =>
  emoji ? `:${emoji.prefix}${emoji.shortName}:` : 'An emoji';
