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

/** The same in lines of their own, so that all of them can be cut off as one text. */
export const joinParagraphs: ContentTransformer = (nodes) => {
  const blocks = nodes.filter((item) => isKnown(item) && item.content.length > 0);
  const content = blocks.flatMap((block, i) => (i > 0 ? [node('hardBreak'), block] : [block]));
  return [node('paragraph', { content })];
};
