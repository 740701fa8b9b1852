import type { Mark, Node } from 'prosemirror-model';
import type { Transaction } from 'prosemirror-state';
import { allows, type Capabilities } from './capabilities.ts';
import { schema } from './schema.ts';

/** An address may have words in brackets, but the bracket around an address isn't its own. */
const LINK =
  /(?<![\w@/.])(?:https?:\/\/|www\.)(?:[^\s<>"\ufffc()]|\([^\s<>"\ufffc()]*\))*(?:[^\s<>"\ufffc.,:;!?'()[\]{}]|\([^\s<>"\ufffc()]*\))/gi;
const TAG = /(?<![\w&/#])#([\p{L}\p{N}_]*\p{L}[\p{L}\p{N}_]*)/gu;

const hrefOf = (address: string) => (/^www\./i.test(address) ? `https://${address}` : address);

const linkOf = (marks: readonly Mark[]): unknown =>
  marks.find(({ type }) => type.name === 'link')?.attrs.attrs?.href;

const NAME = /(?<![\w@])@([\w-]*\w)/g;

/** The links and mentions whose text is their own target, so that they change with it. */
const spelledOut = new Set<unknown>();

export function mentionOf(username: string): Mark {
  spelledOut.add(`@${username}`);
  return schema.mark('mention', { attrs: { username } });
}

interface Word {
  from: number;
  to: number;
  mark: Mark;
}

/** The addresses and tags in a text, as far as they may be written here. */
export function findWords(text: string, capabilities: Capabilities): Word[] {
  const words: Word[] = [];
  const find = (pattern: RegExp, make: (match: RegExpMatchArray) => Mark) => {
    for (const match of text.matchAll(pattern)) {
      const word = { from: match.index, to: match.index + match[0].length, mark: make(match) };
      if (!words.some(({ from, to }) => word.from < to && from < word.to)) words.push(word);
    }
  };
  if (allows(capabilities, 'link')) {
    find(LINK, ([address]) => {
      const href = hrefOf(address);
      spelledOut.add(href);
      return schema.mark('link', { attrs: { href } });
    });
  }
  if (allows(capabilities, 'tag')) {
    find(TAG, ([, tag]) => schema.mark('tag', { attrs: { tag } }));
  }
  return words;
}

const isPlain = (node: Node) =>
  node.isText &&
  !node.marks.some(({ type }) => ['link', 'mention', 'tag', 'code'].includes(type.name));

/** The words in the texts that lie between two places, or reach into them. */
function wordsAround(doc: Node, from: number, to: number, capabilities: Capabilities): Word[] {
  const found: Word[] = [];
  doc.nodesBetween(from, to, (node, pos, parent) => {
    if (!isPlain(node) || parent?.type.spec.code) return;
    for (const word of findWords(node.text ?? '', capabilities)) {
      found.push({ ...word, from: pos + word.from, to: pos + word.to });
    }
  });
  return found;
}

/** Keeps mentions true to their text, as after a correction by hand. */
function followNames(tr: Transaction, from: number, to: number, capabilities: Capabilities): void {
  if (!allows(capabilities, 'mention')) return;
  tr.doc.nodesBetween(from, to, (block, pos) => {
    if (!block.isTextblock) return;
    const at = pos + 1;
    const names = [...block.textBetween(0, block.content.size, null, '\ufffc').matchAll(NAME)];
    block.forEach((node, start) => {
      const mark = node.marks.find(({ type }) => type === schema.marks.mention);
      const username = mark?.attrs.attrs?.username;
      const end = start + node.nodeSize;
      const isNear = at + start <= to && at + end >= from;
      if (!mark || !isNear || !spelledOut.has(`@${username}`)) return;
      const name = names.find(({ 0: { length }, index }) => index < end && start < index + length);
      if (name?.[1]?.toLowerCase() === username.toLowerCase()) return;
      tr.removeMark(at + start, at + end, mark.type);
      if (name?.[1]) {
        const first = at + name.index;
        tr.addMark(first, first + name[0].length, mentionOf(name[1]));
      }
    });
  });
}

/** Marks what lies between two places of one block, unless it leads somewhere already. */
export function markWords(
  tr: Transaction,
  from: number,
  to: number,
  capabilities: Capabilities,
): Transaction {
  followNames(tr, from, to, capabilities);
  for (const word of wordsAround(tr.doc, from, to, capabilities)) {
    if (word.from >= from && word.to <= to) tr.addMark(word.from, word.to, word.mark);
  }
  return tr;
}

/** Learns which links and mentions of a text say where they lead. */
export function readLinks(doc: Node): void {
  doc.descendants(({ text = '', marks }) => {
    const href = linkOf(marks);
    if (href === hrefOf(text)) spelledOut.add(href);
    for (const { attrs } of marks) {
      if (text === `@${attrs.attrs?.username}`) spelledOut.add(text);
    }
  });
}

/** Tags, and links that say where they lead, change with their text. */
const followsText = (text: string, mark: Mark, capabilities: Capabilities): boolean =>
  mark.type.name === 'tag'
    ? allows(capabilities, 'tag')
    : mark.type.name === 'link' &&
      allows(capabilities, 'link') &&
      /^(https?:\/\/|www\.)/i.test(text) &&
      spelledOut.has(linkOf([mark]));

/**
 * Marks all that was written since `before`: also a last word that nothing follows yet, and what was
 * corrected after it had become a link or a tag.
 */
export function markNewWords(before: Node, tr: Transaction, capabilities: Capabilities): Node {
  const from = before.content.findDiffStart(tr.doc.content);
  const end = before.content.findDiffEnd(tr.doc.content);
  if (from === null || !end) return tr.doc;
  const to = Math.max(from, end.b);
  const { doc } = tr;
  doc.nodesBetween(Math.max(from - 1, 0), Math.min(to + 1, doc.content.size), (node, pos) => {
    for (const mark of node.isText ? node.marks : []) {
      if (followsText(node.text ?? '', mark, capabilities)) {
        tr.removeMark(pos, pos + node.nodeSize, mark);
      }
    }
  });
  followNames(tr, from, to, capabilities);
  for (const word of wordsAround(tr.doc, from, to, capabilities)) {
    if (word.from <= to && word.to >= from) tr.addMark(word.from, word.to, word.mark);
  }
  return tr.doc;
}
