/*
 * Holds single emojis and the groups they come in; a group refers to its emojis as records of
 * their own, and an emoji can be written back under the snake_case keys of a payload.
 */
import { int, many, oneOrNull, text, time } from './store/fields';
import { record } from './store/record';

export class Emoji extends record('Emoji', { imgUrl: text, shortName: text, prefix: text }) {
  /** As the content editor takes it in. */
  toJson() {
    return {
      id: this.id,
      img_url: this.imgUrl,
      short_name: this.shortName,
      prefix: this.prefix,
    };
  }
}

export class EmojiGroup extends record(
  { kind: 'EmojiGroup', typeName: 'Emoji_Group' },
  {
    type: text,
    name: text,
    mediaItem: oneOrNull('MediaItem'),
    numEmojis: int,
    addedOn: time,
    emojis: many('Emoji'),
  },
) {}
