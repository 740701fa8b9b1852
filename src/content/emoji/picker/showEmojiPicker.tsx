import type { Emoji } from '@/models';
import type { ContentModelData } from '@/services/emojis/ContentModelData';
import { reportPickedEmoji } from '@/services/emojis/EmojiPicker';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { EmojiPickerSheet } from './EmojiPickerSheet';

/** To write with, or to react with. */
export type EmojiSelectorType = 'emojis' | 'reactions';

/** Lets people pick one of the site's emojis. Resolves with nothing when they left. */
export const showEmojiPicker = (
  type: EmojiSelectorType,
  usedFor: ContentModelData,
): Promise<Emoji | undefined> =>
  showScrollableSheet<Emoji>(
    'emoji-selector',
    (close) => (
      <EmojiPickerSheet
        title={type === 'reactions' ? 'Reactions' : 'Emojis'}
        usedFor={usedFor}
        onPick={(emoji) => {
          reportPickedEmoji(emoji);
          close(emoji);
        }}
      />
    ),
    { heightFraction: 0.6 },
  );

/** The same, for something that exists already. */
export const pickReactionEmoji = (reactedTo: ContentModelData): Promise<Emoji | undefined> =>
  showEmojiPicker('reactions', reactedTo);
