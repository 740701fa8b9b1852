import type { Mark, Node } from 'prosemirror-model';
import type { Transaction } from 'prosemirror-state';
import { allows, type Capabilities } from './capabilities.ts';
import { schema } from './schema.ts';

const LINK = /(?<![\w@/.])(?:https?:\/\/|www\.)[^\s<>"\ufffc]*[^\s<>"\ufffc.,:;!?'()[\]{}]/gi;
const TAG = /(?<![\w&/#])#([\p{L}\p{N}_]*\p{L}[\p{L}\p{N}_]*)/gu;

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
      const href = /^www\./i.test(address) ? `https://${address}` : address;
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

/** Marks what lies between two places of one block, unless it leads somewhere already. */
export function markWords(
  tr: Transaction,
  from: number,
  to: number,
  capabilities: Capabilities,
): Transaction {
  for (const word of wordsAround(tr.doc, from, to, capabilities)) {
    if (word.from >= from && word.to <= to) tr.addMark(word.from, word.to, word.mark);
  }
  return tr;
}

/** Marks all that was written since `before`, also a last word that nothing follows yet. */
export function markNewWords(before: Node, tr: Transaction, capabilities: Capabilities): Node {
  const from = before.content.findDiffStart(tr.doc.content);
  const end = before.content.findDiffEnd(tr.doc.content);
  if (from === null || !end) return tr.doc;
  const to = Math.max(from, end.b);
  for (const word of wordsAround(tr.doc, from, to, capabilities)) {
    if (word.from <= to && word.to >= from) tr.addMark(word.from, word.to, word.mark);
  }
  return tr.doc;
}
