/*
 * Draws the block nodes of a document below each other. `Blocks` hands each node to `drawBlock`,
 * which looks up its view in a table; quotes, spoilers, headings and lists come back to `Blocks`
 * for what is inside them, so nesting can go to any depth. The scope travels down with the nodes,
 * and a block that changes it, such as a heading or a list, passes on a changed copy, so its
 * neighbours aren't affected.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { type AnyNode, type ContentNode, isKnown } from '../document/ContentNode';
import { type BlockType, kindOf } from '../document/nodeKinds';
import { isOneOf } from '../document/vocabulary';
import { DEFAULT_BLOCK_SPACING } from './ContentViewerStyle';
import { drawEach } from './drawEach';
import { BlockQuote } from './nodes/BlockQuote';
import { ChatInviteNode } from './nodes/ChatInviteNode';
import { CodeBlock } from './nodes/CodeBlock';
import { CustomButtonNode } from './nodes/CustomButtonNode';
import { EmbedView } from './nodes/EmbedView';
import { GifNode } from './nodes/GifNode';
import { ListItem } from './nodes/ListItem';
import { MediaItemNodeView } from './nodes/MediaItemNodeView';
import { Spoiler } from './nodes/Spoiler';
import { StickerNode } from './nodes/StickerNode';
import { headingLook, type RenderScope } from './RenderScope';
import { RichText } from './RichText';

interface BlocksProps {
  nodes: readonly AnyNode[];
  scope: RenderScope;
  /**
   * The gap between the blocks. Left out, it comes from the scope's style, or else from the
   * default.
   */
  spacing?: number;
}

/** Blocks below each other. */
export function Blocks({
  nodes,
  scope,
  spacing = scope.style.blockSpacing ?? DEFAULT_BLOCK_SPACING,
}: BlocksProps) {
  // A single block is returned without a view around it; the gap would have nothing to separate.
  const blocks = drawEach(nodes, (node) => drawBlock(node, scope));
  // Most texts are one paragraph, and threads are long.
  return blocks.length === 1 ? blocks : <View style={{ gap: spacing }}>{blocks}</View>;
}

type Draw = (node: ContentNode, scope: RenderScope) => ReactNode;

/**
 * The depth goes up before the list is drawn, so from a scope at depth 0 the outer list is drawn
 * at 1 and a list inside it at 2.
 */
const drawList: Draw = (node, scope) => (
  <List node={node} scope={{ ...scope, listDepth: scope.listDepth + 1 }} />
);

/**
 * The record type demands a view for each `BlockType`, so a new type without one fails to compile.
 */
const blockViews: Record<BlockType, Draw> = {
  paragraph: ({ content }, scope) => <RichText nodes={content} scope={scope} />,
  heading: (node, scope) => <Heading node={node} scope={scope} />,
  hr: () => <Line />,
  codeBlock: ({ content }, scope) => <CodeBlock nodes={content} scope={scope} />,
  blockquote: ({ content }, scope) => (
    <BlockQuote scope={scope}>
      <Blocks nodes={content} scope={scope} />
    </BlockQuote>
  ),
  spoiler: ({ content }, scope) => (
    <Spoiler scope={scope}>
      <Blocks nodes={content} scope={scope} />
    </Spoiler>
  ),
  orderedList: drawList,
  bulletList: drawList,
  embed: (node) => <EmbedView node={node} />,
  mediaItem: (node, scope) => <MediaItemNodeView node={node} scope={scope} />,
  gif: (node) => <GifNode node={node} />,
  sticker: (node, scope) => <StickerNode node={node} scope={scope} />,
  chatInvite: (node, scope) => <ChatInviteNode node={node} scope={scope} />,
  customButton: (node, scope) => <CustomButtonNode node={node} scope={scope} />,
};

/**
 * Taken from the table itself, so the check in `drawBlock` can't disagree with what the table
 * holds.
 */
const blockTypes = Object.keys(blockViews) as BlockType[];

function drawBlock(node: ContentNode, scope: RenderScope): ReactNode {
  // The check also narrows the type, which is what allows the lookup. Whatever fails it is still
  // drawn: inline nodes as text, others through their content alone.
  if (isOneOf(blockTypes, node.type)) return blockViews[node.type](node, scope);
  // Text outside of any paragraph, or a part without the block that it belongs to.
  return kindOf(node.type).place === 'inline' ? (
    <RichText nodes={[node]} scope={scope} />
  ) : (
    <Blocks nodes={node.content} scope={scope} />
  );
}

interface NodeProps {
  node: ContentNode;
  scope: RenderScope;
}

/** Its text stands in it directly, or in paragraphs. */
function Heading({ node: { attrs, content }, scope }: NodeProps) {
  // The heading's look is set on a copy of the scope and so reaches all text inside it. For
  // assistive technology there are just two levels: 1 stays 1, and a level of 3 is given as 2.
  const within = { ...scope, look: headingLook(scope.look, attrs.level) };
  // One paragraph among the children is enough to draw all of them as blocks, without a gap, so
  // that they still read as one heading.
  const hasBlocks = content.some(({ type }) => type === 'paragraph');
  return (
    <View role="heading" aria-level={attrs.level === 1 ? 1 : 2}>
      {hasBlocks ? (
        <Blocks nodes={content} scope={within} spacing={0} />
      ) : (
        <RichText nodes={content} scope={within} />
      )}
    </View>
  );
}

/**
 * Joins the text of a node and all its descendants in reading order. A node of an unknown kind
 * adds nothing.
 */
const wordsOf = (item: AnyNode): string =>
  isKnown(item) ? item.text + item.content.map(wordsOf).join('') : '';

/** The first letter is one of a script that runs from right to left, as Arabic and Hebrew do. */
const FROM_RIGHT = /^\P{L}*[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/u;

/**
 * Each item is drawn with the list's own scope, and a list inside an item raises the depth again
 * through `drawList`. Ordered items are numbered from their index, so index 0 is marked "1.". The
 * side of the marker's text direction is judged per item, from all of its words, so one list can
 * mix both directions.
 */
function List({ node, scope }: NodeProps) {
  const isOrdered = node.type === 'orderedList';
  const drawItem = (item: ContentNode, index: number) => (
    <ListItem
      scope={scope}
      marker={isOrdered ? `${index + 1}.` : bulletOf(scope)}
      isFromRight={FROM_RIGHT.test(wordsOf(item))}
    >
      <Blocks nodes={item.content} scope={scope} spacing={space.xs} />
    </ListItem>
  );
  return (
    <View role="list" style={styles.list}>
      {drawEach(node.content, drawItem)}
    </View>
  );
}

/** They alternate from one list to the one inside it. */
const bulletOf = ({ listDepth }: RenderScope) => (listDepth % 2 === 1 ? '•' : '◦');

/**
 * Takes its colour from the palette, so the line follows the theme around it.
 */
function Line() {
  const { fgQuarter } = usePalette();
  return <View role="separator" style={[styles.line, { backgroundColor: fgQuarter }]} />;
}

const styles = StyleSheet.create({ list: { gap: space.xs }, line: { height: 1 } });
