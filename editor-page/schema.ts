import { type MarkSpec, type NodeSpec, Schema } from 'prosemirror-model';
import { isSafeAddress } from '@/core/webAddress';

/**
 * The tree that is edited follows the tree of the documents, type by type. What a node says beyond
 * its type and its content stands in `own`, or for things without a text inside in `raw`, so that
 * whatever is not edited goes back as it came.
 */
const container = (spec: NodeSpec): NodeSpec => ({ attrs: { own: { default: null } }, ...spec });
const block = (spec: NodeSpec): NodeSpec => container({ group: 'block', defining: true, ...spec });

const thing = (group: 'block' | 'inline', spec: NodeSpec = {}): NodeSpec => ({
  attrs: { raw: {} },
  group,
  inline: group === 'inline',
  atom: true,
  // Among letters it is one of them: what is typed next would take its place.
  selectable: group === 'block',
  toDOM: (node) => [
    group === 'block' ? 'div' : 'span',
    { 'data-thing': node.type.name, 'data-raw': JSON.stringify(node.attrs.raw) },
  ],
  ...spec,
});

/** Arabic, Hebrew and Persian are written from the right, also beside other lines. */
const ownDirection = { dir: 'auto' };

/** In a block of code all is code, and a line break one of its letters. */
const outsideCode = (dom: HTMLElement) => !dom.closest('pre') && null;

const headingOf = (level: number) => ({ own: { attrs: { level }, text: '', marks: [] } });

export const levelOf = (own: { attrs?: { level?: unknown } } | null) =>
  own?.attrs?.level === 1 ? 1 : 2;

const nodes = {
  doc: { content: 'block+' },
  paragraph: block({
    content: 'inline*',
    defining: false,
    // A line break in a text is one of its letters.
    whitespace: 'pre',
    parseDOM: [{ tag: 'p' }],
    toDOM: () => ['p', ownDirection, 0],
  }),
  heading: block({
    content: 'inline*',
    whitespace: 'pre',
    parseDOM: [1, 2, 3, 4, 5, 6].map((level) => ({
      tag: `h${level}`,
      attrs: headingOf(Math.min(level, 2)),
    })),
    toDOM: ({ attrs }) => [`h${levelOf(attrs.own)}`, ownDirection, 0],
  }),
  codeBlock: block({
    content: 'inline*',
    code: true,
    parseDOM: [{ tag: 'pre', preserveWhitespace: 'full' }],
    toDOM: () => ['pre', { spellcheck: 'false' }, ['code', 0]],
  }),
  blockquote: block({
    content: 'block+',
    parseDOM: [{ tag: 'blockquote' }],
    toDOM: () => ['blockquote', 0],
  }),
  spoiler: block({
    content: 'block+',
    parseDOM: [{ tag: 'div.spoiler' }],
    toDOM: () => ['div', { class: 'spoiler' }, 0],
  }),
  orderedList: block({
    content: '(listItem | opaque)+',
    parseDOM: [{ tag: 'ol' }],
    toDOM: () => ['ol', 0],
  }),
  bulletList: block({
    content: '(listItem | opaque)+',
    parseDOM: [{ tag: 'ul' }],
    toDOM: () => ['ul', 0],
  }),
  listItem: container({
    content: 'block+',
    defining: true,
    parseDOM: [{ tag: 'li' }],
    toDOM: () => ['li', 0],
  }),
  hr: thing('block', { parseDOM: [{ tag: 'hr', attrs: { raw: plainJson('hr') } }] }),
  mediaItem: thing('block'),
  /** A picture on its way; see uploads.ts. */
  upload: {
    attrs: { id: {} },
    group: 'block',
    atom: true,
    parseDOM: [{ tag: '[data-upload]', getAttrs: (dom) => ({ id: dom.dataset.upload }) }],
    toDOM: ({ attrs }) => ['div', { 'data-upload': attrs.id }],
  },
  gif: thing('block'),
  sticker: thing('block'),
  embed: thing('block'),
  chatInvite: thing('block'),
  customButton: thing('block'),
  /** A node of a newer version, or a damaged one. */
  opaque: thing('block'),
  text: { group: 'inline' },
  qvEmoji: thing('inline', { leafText: ({ attrs }) => `:${attrs.raw.attrs?.type}:` }),
  hardBreak: thing('inline', {
    linebreakReplacement: true,
    attrs: { raw: { default: plainJson('hardBreak') } },
    leafText: () => '\n',
    parseDOM: [{ tag: 'br', getAttrs: outsideCode }],
    toDOM: () => ['br'],
  }),
  opaqueInline: thing('inline'),
} satisfies Record<string, NodeSpec>;

/** A node without anything of its own, as documents hold it. */
export function plainJson(type: string, attrs: object | null = null) {
  return { type, attrs, text: '', content: [], marks: [] };
}

const mark = (spec: MarkSpec, attrs: MarkSpec['attrs'] = {}): MarkSpec => ({
  ...spec,
  attrs: { attrs: { default: null }, at: { default: null }, ...attrs },
});

/** Marks that say something about the very words they are on; what is typed next isn't meant. */
const naming = (name: 'mention' | 'tag', key: string): MarkSpec =>
  mark({
    inclusive: false,
    parseDOM: [
      {
        tag: `span[data-${name}]`,
        getAttrs: (dom) => ({ attrs: { [key]: dom.getAttribute(`data-${name}`) } }),
      },
    ],
    toDOM: ({ attrs }) => ['span', { [`data-${name}`]: String(attrs.attrs?.[key] ?? '') }, 0],
  });

const marks = {
  link: mark({
    inclusive: false,
    parseDOM: [
      {
        tag: 'a[href]',
        getAttrs: (dom) => {
          const href = dom.getAttribute('href') ?? '';
          return isSafeAddress(href) && { attrs: { href } };
        },
      },
    ],
    toDOM: ({ attrs }) => ['a', { href: String(attrs.attrs?.href ?? ''), rel: 'noopener' }, 0],
  }),
  mention: naming('mention', 'username'),
  tag: naming('tag', 'tag'),
  strong: mark({
    parseDOM: [
      { tag: 'strong' },
      // Some pages wrap everything that is copied from them in a "b" that isn't bold.
      { tag: 'b', getAttrs: (dom) => dom.style.fontWeight !== 'normal' && null },
      { style: 'font-weight', getAttrs: (value) => /^(bold(er)?|[5-9]\d\d)$/.test(value) && null },
    ],
    toDOM: () => ['strong', 0],
  }),
  em: mark({
    parseDOM: [{ tag: 'i' }, { tag: 'em' }, { style: 'font-style=italic' }],
    toDOM: () => ['em', 0],
  }),
  strike: mark({
    parseDOM: [
      { tag: 's' },
      { tag: 'del' },
      { tag: 'strike' },
      { style: 'text-decoration=line-through' },
    ],
    toDOM: () => ['s', 0],
  }),
  code: mark({
    parseDOM: [{ tag: 'code', getAttrs: outsideCode }],
    toDOM: () => ['code', { spellcheck: 'false' }, 0],
  }),
  /** Marks of newer versions. */
  unknown: mark({ excludes: '', toDOM: () => ['span', 0] }, { type: {} }),
} satisfies Record<string, MarkSpec>;

export const schema = new Schema<keyof typeof nodes, keyof typeof marks>({ nodes, marks });
