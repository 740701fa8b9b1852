import { parseContent } from './ContentDocument';
import { type AnyNode, isKnown } from './ContentNode';

/** The words of a document's text. */
export const plainText = (json: string): string => textOf(json, wordsOf);

/** The same for a screen reader that takes a view as a whole, which is not to give anything away. */
export const spokenText = (json: string): string =>
  textOf(json, (node) => wordsOf(node, { hidesSpoilers: true }));

const textOf = (json: string, read: (node: AnyNode) => string): string =>
  (parseContent(json)?.content ?? [])
    .map((node) => read(node))
    .filter(Boolean)
    .join(' ');

function wordsOf(node: AnyNode, options?: { hidesSpoilers: boolean }): string {
  if (!isKnown(node)) return '';
  if (options?.hidesSpoilers && node.type === 'spoiler') return 'Spoiler';
  if (node.text) return node.text;
  // Marks divide a line of text, and blocks divide a text.
  const separator = node.content.some((child) => isKnown(child) && child.text) ? '' : ' ';
  return node.content.map((child) => wordsOf(child, options)).join(separator);
}
