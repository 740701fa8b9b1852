/*
 * Builds rich text documents as JSON strings for samples. Small helpers make nodes and marks,
 * which nest into blocks, paragraphs and lists; the last function wraps such a tree together with
 * a fixed set of records that the nodes can refer to. Nodes carry only names or ids, and the
 * records hold the matching pictures and titles.
 */
import { siteBaseUrl } from '@/platform/addresses';

const media = `${siteBaseUrl}/media`;

interface SampleNode {
  type: string;
  attrs?: object;
  text?: string;
  content?: SampleNode[];
  marks?: { type: string; attrs?: object }[];
}

export const mark = (type: string, attrs?: object) => ({ type, attrs });
/**
 * The & {} takes undefined out of the optional marks type, which a rest parameter needs, as it
 * must be an array.
 */
export const text = (words: string, ...marks: SampleNode['marks'] & {}): SampleNode => ({
  type: 'text',
  text: words,
  marks,
});
/**
 * Attributes that are left out stay undefined, and JSON.stringify drops such keys, so the finished
 * document has no attrs there.
 */
export const block = (type: string, content: SampleNode[] = [], attrs?: object): SampleNode => ({
  type,
  content,
  attrs,
});
/** Plain words stand for a text without marks. */
export const paragraph = (...parts: (string | SampleNode)[]): SampleNode =>
  block(
    'paragraph',
    parts.map((part) => (typeof part === 'string' ? text(part) : part)),
  );
export const list = (type: 'bulletList' | 'orderedList', ...items: SampleNode[][]): SampleNode =>
  block(
    type,
    items.map((item) => block('listItem', item)),
  );

export const strong = mark('strong');
export const link = (words: string, href = 'https://quorvel.example/about') =>
  text(words, mark('link', { href }));
export const mention = (username: string) => text(`@${username}`, mark('mention', { username }));
export const tag = (name: string) => text(`#${name}`, mark('tag', { tag: name }));
export const emoji = (type: string, id = 0): SampleNode => ({
  type: 'qvEmoji',
  attrs: { id, type },
});

/**
 * The remainder keeps the result between face-1 and face-54 for whole numbers from zero up: 12
 * gives face-13, 53 gives face-54 and 54 starts over at face-1.
 */
export const faceOf = (number: number) => `${media}/people/face-${1 + (number % 54)}.webp`;

const person = (id: number, username: string, face: number) => ({
  id,
  username,
  display_name: username,
  img_avatar: faceOf(face),
});
const people = [person(900001, 'moss-wizard', 12), person(900002, 'pixel_pia', 7)];

/**
 * The extra fields are spread last and so replace the defaults, as the second invite does with its
 * room title.
 */
const invite = (id: number, status: string, fields = {}) => ({
  type: 'chat-invite',
  source: String(id),
  data: { id, status, inviter_user: people[0], room_title: 'Jam night crew', ...fields },
});

/**
 * Each entry pairs a type and a source with its data. Sources are strings even where the id inside
 * the data is a number: the frog emoji has the source '900002' and the id 900002.
 */
const hydration = [
  ...people.map((data) => ({ type: 'username', source: data.username, data })),
  ...['slime', 'frog', 'potion'].map((name, i) => ({
    type: 'emoji-id',
    source: String(900001 + i),
    data: { id: 900001 + i, short_name: name, img_url: `${media}/emojis/${name}.webp` },
  })),
  {
    type: 'sticker-id',
    source: '900001',
    data: { id: 900001, name: 'Frog', rarity: 2, img_url: `${media}/stickers/frog.webp` },
  },
  {
    type: 'media-item-id',
    source: '900001',
    data: {
      id: 900001,
      width: 1280,
      height: 800,
      img_url: `${media}/desk/gull-trouble.webp`,
      avg_img_color: '24324a',
    },
  },
  {
    type: 'custom-button-id',
    source: 'jam',
    data: { id: 'jam', text: 'Join the autumn jam', image_url: `${media}/emojis/key.webp` },
  },
  invite(900001, 'open'),
  invite(900002, 'declined', { room_title: '' }),
];

/**
 * Each document gets the whole set of records, whether its content mentions them or not, so
 * callers need not list what they use.
 */
export const documentOf = (content: SampleNode[], context = 'emberlit-post-article'): string =>
  JSON.stringify({ version: '1.0.0', createdOn: 0, context, content, hydration });
