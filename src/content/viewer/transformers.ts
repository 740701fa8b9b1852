import { type AnyNode, type ContentNode, isKnown, node } from '../document/ContentNode';

/** Changes what of a document is drawn. */
export type ContentTransformer = (nodes: readonly AnyNode[]) => readonly AnyNode[];

const isText = (item: AnyNode): item is ContentNode =>
  isKnown(item) && (item.type === 'paragraph' || item.type === 'text');

/** One line of a document for lists: its paragraphs' texts in a row, and nothing else. */
export const flattenToOneParagraph: ContentTransformer = (nodes) => {
  const space = node('text', { text: ' ' });
  const rows = nodes.filter(isText).map(({ content }) => content.filter(isText));
  const content = rows.flatMap((row) => (row.length > 0 ? [...row, space] : []));
  return [node('paragraph', { content })];
};
