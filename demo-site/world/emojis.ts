/*
 * Builds the groups of an emoji picker and the JSON of a group for one user. addEmojiGroups gives
 * the drawings already in the world new ids and names, and stores each copy both in its group and
 * in world.emojis. It needs those drawings first and should run once per world, as a second run
 * would treat the copies as drawings.
 */
import type { JsonMap } from '../site/requests.ts';
import type { World } from './index.ts';
import type { User } from './people.ts';
import { drawnPicture, type Picture, pictureJson } from './pictures.ts';
import type { Emoji } from './stickers.ts';

export interface EmojiGroup {
  id: number;
  type: string;
  name: string;
  picture: Picture | null;
  emojis: Emoji[];
  /** Only people who have everything can use the last ones. */
  locked: number;
}

const kinds: [type: string, names: string[]][] = [
  [
    'unicode',
    [
      'Smileys & Emotion',
      'Animals & Nature',
      'Food & Drink',
      'Travel & Places',
      'Activities',
      'Objects',
      'Symbols',
      'Flags',
    ],
  ],
  ['legacy', ['The Old Guard', 'Forum Classics']],
  [
    'sticker-collection',
    ['Pond Life', 'Things That Haunt', 'The Pantry', 'Hero Stuff', 'Boss Rush', 'Soft Landing'],
  ],
  [
    'community',
    ['Frogs', 'Game Jams', 'Monsters', 'Moss Cult', 'Pixel Art', 'Retro Shelf', 'Roguelikes'],
  ],
];

const PER_GROUP = 64;

/** Groups for the picker: the same few drawings under some 1,500 names. */
export function addEmojiGroups(world: World) {
  // Copied before the loop adds to the same map, so every group draws from the first emojis alone.
  const drawn = [...world.emojis.values()];
  const groups = kinds.flatMap(([type, names]) => names.map((name) => ({ type, name })));
  const own = { id: 1, type: 'legacy', name: 'Quorvel', picture: null, emojis: drawn, locked: 0 };
  world.emojiGroups.push(own);
  groups.forEach(({ type, name }, index) => {
    const emojis = Array.from({ length: PER_GROUP }, (_, i): Emoji => {
      // Each group starts seven drawings further and wraps around: with 20 drawings, index 3
      // starts at 21 % 20 = 1. There must be at least one drawing.
      const look = drawn[(index * 7 + i) % drawn.length] as Emoji;
      // Ids come in runs of 64: the first group has 10,001 to 10,064, the second starts at 10,065.
      const id = 10_001 + index * PER_GROUP + i;
      return { ...look, id, short_name: `${look.short_name}-${i + 1}`, prefix: `g${index + 1}` };
    });
    for (const emoji of emojis) world.emojis.set(emoji.id, emoji);
    const file = `communities/${name.toLowerCase().replace(' ', '-')}`;
    const picture = type === 'community' ? drawnPicture(file, 'emoji-group') : null;
    // The sticker collections stand at index 10 to 15, so they lock 10, 15 and so on up to 35 of
    // their 64.
    const locked = type === 'sticker-collection' ? 5 * index - 40 : 0;
    world.emojiGroups.push({ id: 2 + index, type, name, picture, emojis, locked });
  });
}

export function emojiGroupJson(group: EmojiGroup, user: User, withEmojis: boolean): JsonMap {
  const { id, type, name, picture, emojis } = group;
  // Cuts the locked ones off the end for users of permission level 0; num_emojis still counts
  // them.
  const open = emojis.slice(0, emojis.length - (user.permission_level > 0 ? 0 : group.locked));
  return {
    id,
    type,
    name,
    media_item: pictureJson(picture),
    num_emojis: emojis.length,
    added_on: 0,
    emojis: withEmojis ? open : undefined,
  };
}
