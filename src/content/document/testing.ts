import type { JsonMap } from '@/core/jsonTypes';
import { nodeTypes } from './nodeKinds';
import { markTypes } from './vocabulary';

/** The same numbers every time, so that a failure can be looked at again. */
export function random(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}

type Next = () => number;

export const pick = <T>(next: Next, list: readonly T[]) =>
  list[Math.floor(next() * list.length)] as T;

const many = <T>(next: Next, most: number, make: () => T): T[] =>
  Array.from({ length: Math.floor(next() * most) }, make);

const someMark = (next: Next): JsonMap => ({
  type: pick(next, [...markTypes, 'glow']),
  attrs: next() < 0.5 ? null : { href: '/x' },
});

/** Any node with anything in it, however little sense it makes. */
export const someNode = (next: Next, depth: number): JsonMap => ({
  type: pick(next, [...nodeTypes, 'hologram']),
  attrs: next() < 0.5 ? null : { id: Math.floor(next() * 99), width: 0, note: 'ä🦊', deep: [null] },
  text: next() < 0.5 ? '' : `wörd ${next()}`,
  content: depth > 0 ? many(next, 4, () => someNode(next, depth - 1)) : [],
  marks: many(next, 3, () => someMark(next)),
});

const plain = (type: string, content: JsonMap[] = [], attrs: JsonMap | null = null): JsonMap => ({
  type,
  attrs,
  text: '',
  content,
  marks: [],
});

function someLetters(next: Next): JsonMap {
  if (next() < 0.1) return plain('qvEmoji', [], { id: 0, type: 'grin' });
  if (next() < 0.1) return plain('hardBreak');
  const text = pick(next, ['a', ' ', '\n', 'wörd', 'two  words', '🦊', '\ttab', '']);
  return { ...plain('text'), text, marks: many(next, 3, () => someMark(next)) };
}

const holders = ['blockquote', 'spoiler', 'bulletList', 'orderedList'];

/** A block as people write them. */
export function someBlock(next: Next, depth: number): JsonMap {
  const type = pick(next, ['paragraph', 'paragraph', 'heading', 'codeBlock', 'hr', ...holders]);
  if (type === 'hr') return plain('hr');
  if (depth === 0 || !holders.includes(type)) {
    const letters = many(next, 5, () => someLetters(next));
    if (type !== 'heading') return plain(type === 'codeBlock' ? type : 'paragraph', letters);
    return plain(type, next() < 0.5 ? letters : [plain('paragraph', letters)], { level: 1 });
  }
  const blocks = () => [
    someBlock(next, depth - 1),
    ...many(next, 3, () => someBlock(next, depth - 1)),
  ];
  return plain(type, type.endsWith('List') ? [plain('listItem', blocks())] : blocks());
}
