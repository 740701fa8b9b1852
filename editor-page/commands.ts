import { setBlockType, toggleMark, wrapIn } from 'prosemirror-commands';
import type { Node, NodeType } from 'prosemirror-model';
import { liftListItem } from 'prosemirror-schema-list';
import { type Command, type EditorState, TextSelection, type Transaction } from 'prosemirror-state';
import { findWrapping, liftTarget } from 'prosemirror-transform';
import type { ContentEditorMessageAction } from '@/content/editor/messages';
import type { JsonMap } from '@/core/jsonTypes';
import { isSafeAddress } from '@/core/webAddress';
import { firstBlock } from './firstBlock.ts';
import { mentionBefore } from './mentions.ts';
import { levelOf, plainJson, schema } from './schema.ts';
import { mentionOf } from './words.ts';

const { paragraph, heading, codeBlock, blockquote, spoiler, listItem } = schema.nodes;
const { strong, em, strike, code, link } = schema.marks;

/** The innermost block of a type around the cursor. */
export function around(state: EditorState, type: NodeType) {
  const { $from } = state.selection;
  for (let depth = $from.depth; depth > 0; depth--) {
    if ($from.node(depth).type === type) return { node: $from.node(depth), depth };
  }
  return null;
}

const isInHeading = (state: EditorState, level: number) => {
  const parent = firstBlock(state);
  return parent.type === heading && levelOf(parent.attrs.own) === level;
};

const toggleHeading =
  (level: number): Command =>
  (state, dispatch) =>
    isInHeading(state, level)
      ? setBlockType(paragraph)(state, dispatch)
      : setBlockType(heading, { own: { attrs: { level }, text: '', marks: [] } })(state, dispatch);

const toggleCodeBlock: Command = (state, dispatch) =>
  setBlockType(around(state, codeBlock) ? paragraph : codeBlock)(state, dispatch);

/** Takes what is selected out of the block around it. */
const liftOutOf =
  (type: NodeType): Command =>
  ({ selection: { $from, $to }, tr }, dispatch) => {
    const range = $from.blockRange($to, (node) => node.type === type);
    const depth = range && liftTarget(range);
    if (!range || depth === null) return false;
    dispatch?.(tr.lift(range, depth).scrollIntoView());
    return true;
  };

const toggleWrap =
  (type: NodeType): Command =>
  (state, dispatch) =>
    (around(state, type) ? liftOutOf : wrapIn)(type)(state, dispatch);

/**
 * Makes an item of each selected block. `wrapInList` would take a quote for a list, since both may
 * hold what this version doesn't know.
 */
const beginList =
  (type: NodeType): Command =>
  ({ selection: { $from, $to }, tr }, dispatch) => {
    const range = $from.blockRange($to);
    const wrapping = range && findWrapping(range, type);
    if (!wrapping) return false;
    tr.wrap(range, wrapping);
    let place = range.end + wrapping.length;
    for (let i = range.endIndex - 1; i > range.startIndex; i--) {
      place -= range.parent.child(i).nodeSize;
      tr.split(place);
    }
    dispatch?.(tr.scrollIntoView());
    return true;
  };

/** Makes a list, turns one of the other kind into this one, or ends it. */
const toggleList =
  (type: NodeType): Command =>
  (state, dispatch) => {
    const item = around(state, listItem);
    if (!item) return beginList(type)(state, dispatch);
    const { $from } = state.selection;
    if ($from.node(item.depth - 1).type === type) return liftListItem(listItem)(state, dispatch);
    dispatch?.(state.tr.setNodeMarkup($from.before(item.depth - 1), type));
    return true;
  };

/**
 * Puts a thing below the cursor's block, above it where the cursor stands before all its words, or
 * in its place where it is empty, and goes on below.
 */
export function insertBlock(tr: Transaction, node: Node): Transaction {
  const { $from } = tr.selection;
  const { parent, parentOffset, pos } = $from;
  const isInText = parent.isTextblock;
  const from = !isInText ? pos : parentOffset > 0 ? $from.after() : $from.before();
  const to = isInText && parent.content.size === 0 ? $from.after() : from;
  tr.replaceWith(from, to, node);
  const after = from + node.nodeSize;
  if (!tr.doc.resolve(after).nodeAfter?.isTextblock) tr.insert(after, paragraph.create());
  return tr.setSelection(TextSelection.create(tr.doc, after + 1)).scrollIntoView();
}

const insert =
  (node: Node): Command =>
  (state, dispatch) => {
    dispatch?.(insertBlock(state.tr, node));
    return true;
  };

export const insertEmoji =
  ({ id, short_name }: JsonMap): Command =>
  (state, dispatch) => {
    const raw = plainJson('qvEmoji', { id, type: short_name });
    const emoji = schema.nodes.qvEmoji.create({ raw });
    dispatch?.(state.tr.replaceSelectionWith(emoji, false).scrollIntoView());
    return true;
  };

/** Puts the whole name in place of what was typed of it, and goes on after a space. */
export const insertMention =
  (username: string): Command =>
  (state, dispatch) => {
    const { from, to } = state.selection;
    const words = [schema.text(`@${username}`, [mentionOf(username)]), schema.text(' ')];
    dispatch?.(
      state.tr.replaceWith(mentionBefore(state)?.from ?? from, to, words).scrollIntoView(),
    );
    return true;
  };

/** Texts show the film of a GIF; the provider's other formats are kept with it. */
const insertGif = ({ id, width, height, webm, mp4 }: JsonMap): Command =>
  insert(
    schema.node('gif', { raw: plainJson('gif', { id, width, height, media: { webm, mp4 } }) }),
  );

const setLink =
  ({ href, ...told }: JsonMap): Command =>
  (state, dispatch) => {
    const { selection, doc } = state;
    // A selection has moved with the text since the app heard of its place.
    const { from, to } = selection.empty ? told : selection;
    const [start, end] = [placeOr(from, selection.from), placeOr(to, selection.to)];
    if (typeof href !== 'string' || !isSafeAddress(href) || end > doc.content.size) return false;
    const tr = state.tr.removeMark(start, end, link);
    dispatch?.(tr.addMark(start, end, link.create({ attrs: { href } })).scrollIntoView());
    return true;
  };

const placeOr = (value: unknown, otherwise: number) =>
  typeof value === 'number' ? value : otherwise;

/** Takes the link off the words around the cursor, or off the selected ones. */
const unlink: Command = (state, dispatch) => {
  const { from, to, empty, $from } = state.selection;
  const start = empty ? $from.start() : from;
  let [first, last] = [from, to];
  if (empty) {
    const spans = linkSpans($from.parent, start);
    const span = spans.find((one) => one.from <= from && from <= one.to);
    if (!span) return false;
    [first, last] = [span.from, span.to];
  }
  dispatch?.(state.tr.removeMark(first, last, link));
  return true;
};

/** Where the links of a block stand; one that is partly bold is still one. */
function linkSpans(parent: Node, start: number) {
  const spans: { from: number; to: number; href: unknown }[] = [];
  parent.forEach((child, offset) => {
    const href = link.isInSet(child.marks)?.attrs.attrs?.href;
    if (href === undefined) return;
    const from = start + offset;
    const last = spans.at(-1);
    if (last && last.to === from && last.href === href) last.to += child.nodeSize;
    else spans.push({ from, to: from + child.nodeSize, href });
  });
  return spans;
}

/** The commands of the app's toolbar, by the name of the message. */
export const commands: Partial<Record<ContentEditorMessageAction, (data: JsonMap) => Command>> = {
  bold: () => toggleMark(strong),
  italic: () => toggleMark(em),
  strikethrough: () => toggleMark(strike),
  code: () => toggleMark(code),
  link: setLink,
  unlink: () => unlink,
  h1: () => toggleHeading(1),
  h2: () => toggleHeading(2),
  bulletList: () => toggleList(schema.nodes.bulletList),
  numberedList: () => toggleList(schema.nodes.orderedList),
  spoiler: () => toggleWrap(spoiler),
  blockquote: () => toggleWrap(blockquote),
  hr: () => insert(schema.node('hr', { raw: plainJson('hr') })),
  codeBlock: () => toggleCodeBlock,
  gif: ({ result }) => insertGif(result as JsonMap),
};
