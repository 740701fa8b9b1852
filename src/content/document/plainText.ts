import { parseContent } from './ContentDocument';
import { type AnyNode, isKnown } from './ContentNode';

/** The words of a document's text, for a screen reader that takes a view as a whole. */
export const plainText = (json: string): string =>
  (parseContent(json)?.content ?? []).map(wordsOf).filter(Boolean).join(' ');

function wordsOf(node: AnyNode): string {
  if (!isKnown(node)) return '';
  if (node.text) return node.text;
  // Marks divide a line of text, and blocks divide a text.
  const separator = node.content.some((child) => isKnown(child) && child.text) ? '' : ' ';
  return node.content.map(wordsOf).join(separator);
}
