import type { ContentMark } from './ContentNode';

interface NodeParts {
  readonly attrs: Readonly<Record<string, unknown>>;
  readonly text: string;
  readonly marks: readonly ContentMark[];
}

interface NodeKind {
  /** A block of its own, something in a line of text, or a part that the node around it draws. */
  place: 'block' | 'inline' | 'part';
  /** The length that the node adds to a text's, beside that of its content. */
  length?: number | ((node: NodeParts) => number);
  /** A text with nothing else in it isn't empty. */
  isContent?: true;
}

/** A link counts the same however long its address is. */
const LINK_LENGTH = 23;

const lengthOf = (value: unknown) => (typeof value === 'string' ? value.length : 0);

/**
 * The kinds of nodes that this version of the app can draw. A new one is an entry here; the compiler
 * then asks for the view that draws it, in `viewer/Blocks` or `viewer/RichText`.
 */
const nodeKinds = {
  text: {
    place: 'inline',
    length: ({ marks, text }) =>
      marks.some((mark) => mark.type === 'link') ? LINK_LENGTH : [...text].length,
  },
  qvEmoji: { place: 'inline', length: 1, isContent: true },
  hardBreak: { place: 'inline', length: 1 },

  paragraph: { place: 'block', length: 1 },
  heading: { place: 'block' },
  hr: { place: 'block', length: 1 },
  codeBlock: { place: 'block' },
  blockquote: { place: 'block' },
  spoiler: { place: 'block' },
  orderedList: { place: 'block' },
  bulletList: { place: 'block' },
  embed: { place: 'block', length: ({ attrs }) => lengthOf(attrs.source), isContent: true },
  mediaItem: {
    place: 'block',
    length: ({ attrs }) => 1 + lengthOf(attrs.caption),
    isContent: true,
  },
  gif: { place: 'block', length: 1, isContent: true },
  sticker: { place: 'block', length: 1, isContent: true },
  chatInvite: { place: 'block', length: 1 },
  customButton: { place: 'block', length: 1 },

  listItem: { place: 'part', length: 1 },
  table: { place: 'part' },
  tableRow: { place: 'part' },
  tableCell: { place: 'part' },
} as const satisfies Record<string, NodeKind>;

export type ContentObjectType = keyof typeof nodeKinds;

type TypesIn<Place> = {
  [Type in ContentObjectType]: (typeof nodeKinds)[Type]['place'] extends Place ? Type : never;
}[ContentObjectType];
export type BlockType = TypesIn<'block'>;
export type InlineType = TypesIn<'inline'>;

export const nodeTypes = Object.keys(nodeKinds) as ContentObjectType[];

export const kindOf = (type: ContentObjectType): NodeKind => nodeKinds[type];
