/*
 * A text is parsed once however often it is drawn. Nodes of newer versions draw nothing and
 * survive an edit. What a node refers to comes from the document's own answers, which only fill
 * in records that the store lacks, or else from one request for everybody on the screen, a few at
 * a time. Letters, links and emojis are bare elements in browsers, since threads have hundreds of
 * them. `npm run soak:damage` draws damaged texts and posts: each leaves everything around it
 * standing.
 */

import { useMemo } from 'react';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { parseContent } from '../document/ContentDocument';
import { ContentHydrationStore } from '../document/HydrationStore';
import { Blocks } from './Blocks';
import type { ContentViewerStyle } from './ContentViewerStyle';
import { baseLook } from './RenderScope';
import type { ContentTransformer } from './transformers';

interface ContentViewerProps {
  /** The text of a document, as records hold it. */
  content: string;
  style?: ContentViewerStyle;
  transformer?: ContentTransformer;
}

const nothing = () => null;
const plain: ContentViewerStyle = {};

/** Shows rich text as it was written. A damaged one draws nothing and harms nothing around it. */
export const ContentViewer = (props: ContentViewerProps) => (
  <ErrorBoundary key={props.content} name="rich text" fallback={nothing}>
    <Document {...props} />
  </ErrorBoundary>
);

function Document({ content, style = plain, transformer }: ContentViewerProps) {
  const document = parseContent(content);
  const hydration = useMemo(() => document && ContentHydrationStore.for(document), [document]);
  if (!document || !hydration) return null;
  const nodes = transformer ? transformer(document.content) : document.content;
  const look = baseLook(style.baseTextStyle ?? {});
  return <Blocks nodes={nodes} scope={{ hydration, style, look, listDepth: 0 }} />;
}
