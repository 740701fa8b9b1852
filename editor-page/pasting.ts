import {
  DOMParser,
  Fragment,
  type Node,
  type ParseOptions,
  type ParseRule,
  type ResolvedPos,
  Slice,
  type TagParseRule,
} from 'prosemirror-model';
import { Plugin } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import { isSafeAddress } from '@/core/webAddress';
import { allows, type Capabilities } from './capabilities.ts';
import { embedAddress } from './embedding.ts';
import { embedOf } from './embeds.ts';
import type { Hydration } from './hydration.ts';
import { element } from './nodeViews.ts';
import { schema } from './schema.ts';
import { findWords } from './words.ts';

const things = Object.values(schema.nodes).filter(({ spec }) => spec.attrs?.raw);

/** Things that were cut or copied in an editor. What a page of the web slips in must do no harm. */
const thingRules = things.map(
  ({ name }): TagParseRule => ({
    tag: `[data-thing="${name}"]`,
    node: name,
    getAttrs: (dom) => {
      const text = dom.getAttribute('data-raw') ?? '';
      return areSafeTexts(text) && { raw: JSON.parse(text) };
    },
  }),
);

function areSafeTexts(json: string): boolean {
  let isSafe = true;
  try {
    JSON.parse(json, (_, value) => {
      if (typeof value === 'string' && !isSafeAddress(value)) isSafe = false;
      return value;
    });
    return isSafe;
  } catch {
    return false;
  }
}

/** What begins lines of its own, also in a table. */
const BLOCKS = 'p,div,table,ul,ol,pre,blockquote,h1,h2,h3,h4,h5,h6';
const CELL_END = new RegExp(`(?<!</(${BLOCKS.replaceAll(',', '|')})>)</t[dh]>`, 'gi');

/** Of a table only words stay: a blank is to divide the cells, and nothing else the rows. */
const divideCells = (html: string) =>
  html.replace(/\s+(?=<\/?t(r|d|h|body|able)\b)/gi, '').replace(CELL_END, ' $&');

const levelOfLine = (line: Element) =>
  Number(/mso-list:[^;]*\blevel(\d)/i.exec(line.getAttribute('style') ?? '')?.[1] ?? 0);

/** Some word processors hand out a list as paragraphs, each with its bullet or number in it. */
function readListLines(html: string): string {
  if (!/mso-list:/i.test(html)) return html;
  const { body } = new window.DOMParser().parseFromString(html, 'text/html');
  /** The lists around the last line, the innermost last. */
  let lists: { level: number; kind: 'ol' | 'ul'; box: HTMLElement }[] = [];
  for (const line of body.querySelectorAll('[style*="mso-list" i]')) {
    const level = levelOfLine(line);
    if (level === 0) continue;
    if (line.previousElementSibling !== lists[0]?.box) lists = [];
    const sign = line.querySelector('[style*="mso-list:ignore" i]');
    const kind = /^\s*\(?\w+[.)]/.test(sign?.textContent ?? '') ? 'ol' : 'ul';
    sign?.remove();
    lists = lists.filter((it) => it.level < level || (it.level === level && it.kind === kind));
    if (lists.at(-1)?.level !== level) {
      const box = element(kind);
      const around = lists.at(-1)?.box.lastElementChild;
      if (around) around.append(box);
      else line.before(box);
      lists.push({ level, kind, box });
    }
    const item = element('li');
    lists.at(-1)?.box.append(item);
    item.append(line);
  }
  return body.innerHTML;
}

const isEmptyLine = ({ childElementCount, firstElementChild, textContent }: HTMLElement) =>
  childElementCount === 1 && firstElementChild?.tagName === 'BR' && !textContent?.trim();

/** Code and documents have such breaks for empty lines. */
function isBetweenLines({ previousSibling }: globalThis.Node): boolean {
  let before = previousSibling;
  while (before?.nodeName === '#text' && !before.nodeValue?.trim()) before = before.previousSibling;
  return (
    !!before &&
    (/^(P|DIV)$/.test(before.nodeName) || (before.nodeName === 'BR' && isBetweenLines(before)))
  );
}

/** In pages and mails blanks and line breaks mean little, and a line can be made of anything. */
const foreignRules: readonly ParseRule[] = [
  { tag: 'div', node: 'paragraph', getAttrs: (dom: HTMLElement) => isEmptyLine(dom) && null },
  { tag: 'br', node: 'paragraph', getAttrs: (dom: HTMLElement) => isBetweenLines(dom) && null },
  {
    tag: 'tr',
    node: 'paragraph',
    getAttrs: (dom: HTMLElement) => !dom.querySelector(BLOCKS) && null,
  },
  ...DOMParser.fromSchema(schema).rules,
].map((rule) =>
  'node' in rule && /paragraph|heading/.test(rule.node ?? '')
    ? { ...rule, preserveWhitespace: false }
    : rule,
);

/** Reads what may be written here; of anything else only its words stay. */
export class PasteParser extends DOMParser {
  private readonly own: DOMParser;

  constructor(capabilities: Capabilities) {
    const allowed = (rules: readonly ParseRule[]) =>
      [...thingRules, ...rules].filter((rule) =>
        allows(capabilities, ('node' in rule && rule.node) || rule.mark || ''),
      );
    super(schema, allowed(foreignRules));
    this.own = new DOMParser(schema, allowed(DOMParser.fromSchema(schema).rules));
  }

  /** Only in what was copied here every blank counts. */
  override parseSlice(dom: globalThis.Node, options?: ParseOptions): Slice {
    return options?.preserveWhitespace
      ? this.own.parseSlice(dom, options)
      : super.parseSlice(dom, options);
  }
}

/** Each line of a plain text is a paragraph, also an empty one. */
function readPlainText(text: string, $place: ResolvedPos): Slice {
  const lines = text
    .split(/\r\n?|\n/)
    .map((line) =>
      schema.node('paragraph', null, line ? schema.text(line, $place.marks()) : undefined),
    );
  return new Slice(Fragment.from(lines), 1, 1);
}

const isParagraph = (node: Node | null) => node?.type === schema.nodes.paragraph;

/** A whole text, too, goes on in the line that it is pasted into. */
const openEnds = ({ content, openStart, openEnd }: Slice) =>
  new Slice(
    content,
    openStart || Number(isParagraph(content.firstChild)),
    openEnd || Number(isParagraph(content.lastChild)),
  );

/** Addresses and tags lead somewhere, also when they come from a plain text. */
function markPasted(fragment: Fragment, capabilities: Capabilities): Fragment {
  const nodes = fragment.content.flatMap((node) => {
    if (node.isText) return node.marks.length > 0 ? node : markText(node, capabilities);
    return node.type.spec.code ? node : node.copy(markPasted(node.content, capabilities));
  });
  return Fragment.fromArray(joinLists(nodes));
}

/** Some pages make each item a list of its own, with a number to start from. */
function joinLists(nodes: readonly Node[]): Node[] {
  const joined: Node[] = [];
  for (const node of nodes) {
    const last = joined.at(-1);
    const isMore = last?.type === node.type && /List$/.test(node.type.name);
    if (last && isMore) joined[joined.length - 1] = last.copy(last.content.append(node.content));
    else joined.push(node);
  }
  return joined;
}

function markText(node: Node, capabilities: Capabilities): Node[] {
  const words = findWords(node.text ?? '', capabilities).sort((a, b) => a.from - b.from);
  const parts: Node[] = [];
  let end = 0;
  for (const { from, to, mark } of words) {
    if (from > end) parts.push(node.cut(end, from));
    parts.push(node.cut(from, to).mark([mark]));
    end = to;
  }
  return end < node.nodeSize ? [...parts, node.cut(end)] : parts;
}

type PasteAddress = (view: EditorView, address: string) => boolean;

/** An address alone becomes what it leads to, or the link of the words that were selected. */
const pasteAddress =
  (capabilities: () => Capabilities, hydration: Hydration): PasteAddress =>
  (view, address) => {
    const { state } = view;
    const { from, to, empty, $from } = state.selection;
    if (!/^https?:\/\/\S+$/i.test(address) || $from.parent.type.spec.code) return false;
    const link = schema.mark('link', { attrs: { href: address } });
    if (!empty) {
      if (!capabilities().has('CustomLink')) return false;
      view.dispatch(state.tr.removeMark(from, to, link.type).addMark(from, to, link));
      return true;
    }
    if (!embedOf(address, capabilities())) return false;
    const marks = allows(capabilities(), 'link') ? [link] : [];
    view.dispatch(state.tr.replaceSelectionWith(schema.text(address, marks), false));
    embedAddress(view, address, capabilities(), hydration);
    return true;
  };

export function pasting(capabilities: () => Capabilities, hydration: Hydration) {
  const paste = pasteAddress(capabilities, hydration);
  return new Plugin({
    props: {
      transformCopied: openEnds,
      clipboardTextSerializer: ({ content }) => content.textBetween(0, content.size, '\n'),
      clipboardTextParser: readPlainText,
      transformPastedHTML: (html) => readListLines(divideCells(html)),
      transformPasted: (slice) =>
        new Slice(markPasted(slice.content, capabilities()), slice.openStart, slice.openEnd),
      handlePaste: (view, event) =>
        paste(view, event.clipboardData?.getData('text/plain').trim() ?? ''),
    },
  });
}
