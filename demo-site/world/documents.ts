/*
 * Turns texts in a small markup into trees of nodes, and turns such trees into JSON, plain text or
 * lists of names. writeDocument splits a text into blocks, readBlock chooses a node by the first
 * line of each, and readInline finds the marks within a line by calling itself. On the way out
 * documentText walks the tree, collects keys for what it names and asks world.hydrators for the
 * data behind them. Documents from clients come in through readDocument instead.
 */
import type { JsonMap } from '../site/requests.ts';
import type { World } from './index.ts';
import type { User } from './people.ts';
import type { Picture } from './pictures.ts';

/** Rich text as clients exchange it. */
interface Node {
  type: string;
  attrs?: JsonMap | null;
  text?: string;
  content?: Node[];
  marks?: { type: string; attrs?: JsonMap | null }[];
}

export interface Document {
  version: string;
  /**
   * In seconds: writeDocument divides the time it is given by 1000 and rounds down, so 5,999
   * becomes 5.
   */
  createdOn: number;
  context: string;
  content: Node[];
}

type Marks = NonNullable<Node['marks']>;

/**
 * Strong, strike and em read their inner text again, so marks can nest; code and links take it as
 * it stands. The checks around the underscore keep names like snake_case_name whole. No pattern
 * may get the g flag, since exec would then remember a position between calls.
 */
const inline: [pattern: RegExp, make: (match: RegExpExecArray) => Node[]][] = [
  [/\*\*(.+?)\*\*/, ([, text = '']) => mark(readInline(text), { type: 'strong' })],
  [/~~(.+?)~~/, ([, text = '']) => mark(readInline(text), { type: 'strike' })],
  [/(?<!\w)_(.+?)_(?!\w)/, ([, text = '']) => mark(readInline(text), { type: 'em' })],
  [/`(.+?)`/, ([, text = '']) => [{ type: 'text', text, marks: [{ type: 'code' }] }]],
  [
    /\[(.+?)\]\((.+?)\)/,
    ([, text = '', href]) => [{ type: 'text', text, marks: [{ type: 'link', attrs: { href } }] }],
  ],
  [
    /@([\w-]+)/,
    ([text, username]) => [
      { type: 'text', text, marks: [{ type: 'mention', attrs: { username } }] },
    ],
  ],
  [
    /(?<!\w)#([\p{L}\p{N}_]+)/u,
    ([text, tag]) => [{ type: 'text', text, marks: [{ type: 'tag', attrs: { tag } }] }],
  ],
  [/:([a-z]+):/, ([, type]) => [{ type: 'qvEmoji', attrs: { id: 0, type } }]],
];

/**
 * Copies the nodes and puts the new mark last, so inner marks come first: '**_hi_**' gives one
 * text marked em, then strong.
 */
function mark(nodes: Node[], added: Marks[number]): Node[] {
  return nodes.map((node) => ({ ...node, marks: [...(node.marks ?? []), added] }));
}

function readInline(text: string): Node[] {
  // Tries every pattern and takes the match that starts first. 'a **b** c' becomes the text 'a ',
  // a strong 'b' and the text ' c', with the parts before and after read by the same function.
  const first = inline
    .map(([pattern, make]) => ({ match: pattern.exec(text), make }))
    .filter(({ match }) => match)
    .sort((a, b) => (a.match?.index ?? 0) - (b.match?.index ?? 0))[0];
  // Ends the recursion. An empty rest gives no node at all, so no empty texts get into the tree.
  if (!first?.match) return text ? [{ type: 'text', text }] : [];
  const { match, make } = first;
  const after = text.slice(match.index + match[0].length);
  return [...readInline(text.slice(0, match.index)), ...make(match), ...readInline(after)];
}

const paragraph = (text: string): Node => ({ type: 'paragraph', content: readInline(text) });

/** Drawings that a text shows between its paragraphs, by the name it calls them. */
export type Insets = Record<string, Picture>;

/**
 * Reads the part between double brackets: a loop, a sticker, a button, or something of another
 * site.
 */
function readInset(kind: string, name: string): Node {
  if (kind === 'button') return { type: 'customButton', attrs: { id: name } };
  // The name becomes a number here and for invites, so it has to be written in digits.
  if (kind === 'sticker')
    return { type: 'sticker', attrs: { id: Number(name), is_charged: false } };
  if (kind === 'invite') return { type: 'chatInvite', attrs: { id: Number(name) } };
  // Any other kind becomes an embed of that type, so a mistyped kind raises no error.
  if (kind !== 'loop') return { type: 'embed', attrs: { type: kind, source: name } };
  const media = { mp4: { url: `/media/loops/${name}.mp4` } };
  return { type: 'gif', attrs: { id: 1, width: 320, height: 320, media } };
}

function readBlock(lines: string[], insets: Insets): Node {
  const [first = ''] = lines;
  // Strips the marker from each line and makes a paragraph of it. Only the first line decides the
  // kind of block, and a later line without the marker is kept as it is.
  const rest = (marker: RegExp) => lines.map((line) => paragraph(line.replace(marker, '')));
  const items = (marker: RegExp) =>
    rest(marker).map((item): Node => ({ type: 'listItem', content: [item] }));
  if (first === '---') return { type: 'hr' };
  // Uses the first line alone, so a heading needs a blank line after it or the text below it is
  // lost.
  if (first.startsWith('# ')) {
    return { type: 'heading', attrs: { level: 1 }, content: readInline(first.slice(2)) };
  }
  if (first.startsWith('- ')) return { type: 'bulletList', content: items(/^- /) };
  if (/^\d\. /.test(first)) return { type: 'orderedList', content: items(/^\d\. /) };
  if (first.startsWith('> ')) return { type: 'blockquote', content: rest(/^> /) };
  if (first.startsWith('| ')) return { type: 'spoiler', content: rest(/^\| /) };
  // Code isn't read for marks, and only the first four spaces go, so deeper indentation stays.
  if (first.startsWith('    ')) {
    const text = lines.map((line) => line.slice(4)).join('\n');
    return { type: 'codeBlock', content: [{ type: 'text', text }] };
  }
  // When the line isn't an inset, kind is empty and the checks below go on.
  const [, kind = '', name = ''] = /^\[\[([\w-]+):([\w-]+)\]\]$/.exec(first) ?? [];
  if (kind) return readInset(kind, name);
  // A name that isn't among the insets falls through and shows as plain text, with its exclamation
  // mark.
  const picture = first.startsWith('!') ? insets[first.slice(1)] : undefined;
  if (picture) {
    const { id, width, height } = picture;
    return { type: 'mediaItem', attrs: { id, width, height, caption: '', align: 'center' } };
  }
  // Single line breaks inside a paragraph are kept as hardBreak nodes between the lines.
  const content = lines.flatMap((line, i): Node[] => [
    ...(i > 0 ? [{ type: 'hardBreak' }] : []),
    ...readInline(line),
  ]);
  return { type: 'paragraph', content };
}

/**
 * Reads a text in a small markup, so that the world's texts stay readable where they are written:
 * blank lines part the blocks, "# ", "- ", "1. ", "> ", "| " (spoiler), four spaces (code), "---",
 * "!name" (a picture) and "[[kind:name]]" (see `readInset`) start special ones.
 */
export function writeDocument(
  context: string,
  text: string,
  createdOn: number,
  insets: Insets = {},
): Document {
  // At the start only newlines are cut, because spaces there may mark a code block. An empty text
  // still splits into one empty block, which the filter below removes.
  const blocks = text.replace(/^\n+|\s+$/g, '').split(/\n{2,}/);
  return {
    version: '1.0.0',
    createdOn: Math.floor(createdOn / 1000),
    context,
    content: blocks.filter(Boolean).map((block) => readBlock(block.split('\n'), insets)),
  };
}

/** A document that a client sent; null for an empty or broken one. */
export function readDocument(value: unknown): Document | null {
  if (typeof value !== 'string' || value === '') return null;
  try {
    const document: unknown = JSON.parse(value);
    // Valid JSON can also be null or a bare number; neither has a content array, so both give
    // null.
    return Array.isArray((document as Document | null)?.content) ? (document as Document) : null;
  } catch {
    return null;
  }
}

/**
 * Yields a parent before its children, so texts come in reading order.
 */
function* everyNode(nodes: Node[]): Generator<Node> {
  for (const node of nodes) {
    yield node;
    yield* everyNode(node.content ?? []);
  }
}

export function plainText(document: Document | null): string {
  // Texts within a block are joined with nothing between them. Blocks without text, such as
  // pictures or lines, leave no empty row.
  const blocks = (document?.content ?? []).map((block) =>
    [...everyNode([block])].map((node) => node.text ?? '').join(''),
  );
  return blocks.filter(Boolean).join('\n');
}

export function mentionedNames(document: Document): string[] {
  const marks = [...everyNode(document.content)].flatMap((node) => node.marks ?? []);
  const names = marks.filter((m) => m.type === 'mention').map((m) => String(m.attrs?.username));
  return [...new Set(names)];
}

/**
 * From the type of a node to the kind of key that world.hydrators is asked for. A node type that
 * is missing here gets no data, apart from emojis, which hydrationKeys handles itself.
 */
const hydratedNodes: Record<string, string> = {
  mediaItem: 'media-item-id',
  sticker: 'sticker-id',
  chatInvite: 'chat-invite',
  customButton: 'custom-button-id',
};

/** The resources that a reader needs to draw the document, each once. */
function hydrationKeys(document: Document): { type: string; source: string }[] {
  const keys = mentionedNames(document).map((source) => ({ type: 'username', source }));
  for (const { type, attrs } of everyNode(document.content)) {
    const kind = hydratedNodes[type];
    if (kind) keys.push({ type: kind, source: String(attrs?.id) });
    // writeDocument gives emojis the id 0 and only a name, so there is nothing to look up for
    // them.
    if (type === 'qvEmoji' && Number(attrs?.id) > 0) {
      keys.push({ type: 'emoji-id', source: String(attrs?.id) });
    }
  }
  return keys;
}

/** Finds what a document names, as the reader may see it, by the kind of its key. */
export type Hydrators = Record<string, (source: string, viewer?: User) => JsonMap | null>;

/** The document as clients get it, together with everything that it names. */
export function documentText(world: World, document: Document | null, viewer?: User): string {
  if (!document) return '';
  const hydration = hydrationKeys(document).map(({ type, source }) => {
    // A kind without a hydrator, or a source that isn't found, keeps its key with null as data.
    return { type, source, data: world.hydrators[type]?.(source, viewer) ?? null };
  });
  return JSON.stringify({ ...document, hydration });
}
