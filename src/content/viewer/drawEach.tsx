import { Fragment, type ReactNode } from 'react';
import { type AnyNode, type ContentNode, isKnown } from '../document/ContentNode';

/** Draws the nodes that this version knows. A document never changes, so their order names them. */
export const drawEach = (
  nodes: readonly AnyNode[],
  draw: (node: ContentNode, index: number) => ReactNode,
): ReactNode[] =>
  nodes.filter(isKnown).map((node, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: see above
    <Fragment key={index}>{draw(node, index)}</Fragment>
  ));
