/*
 * Browsers draw a few rows at a time, the nearest first. Where one row is much to draw, say
 * `rowsAtOnce`; where its height is known before it is drawn, say `heightOf`. `npm run
 * bench:scroll` measures how smoothly a long list runs.
 */

import { useImperativeHandle, useRef } from 'react';
import { ScrollView, type ScrollViewInstance } from 'react-native';
import { BrowserRows, useNearby } from './BrowserRows';
import { useNumbering } from './useNumbering';
import type { VirtualRowsProps } from './virtualRowsProps';

/** A scroller that draws only the rows in view. */
export function VirtualRows<Item>({
  scroller,
  header,
  footer,
  scrollProps: { onContentSizeChange, ...scrollProps },
  ...source
}: VirtualRowsProps<Item>) {
  const view = useRef<ScrollViewInstance>(null);
  useImperativeHandle(scroller, () => ({ scrollTo: (to) => view.current?.scrollTo(to) }));
  const nearby = useNearby(view, onContentSizeChange);
  const { first, parts } = useNumbering(source.rows, source.keyOf);
  // In a grid, one row more moves all that follow.
  const numbering = (source.columns ?? 1) === 1 && { firstLine: first, parts };
  return (
    <ScrollView {...scrollProps} ref={view} scrollEventThrottle={100}>
      {header}
      <BrowserRows {...source} {...numbering} nearby={nearby} />
      {footer}
    </ScrollView>
  );
}
