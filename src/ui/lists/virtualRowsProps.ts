import type { ReactElement, RefObject } from 'react';
import type { ScrollViewProps } from 'react-native';
import type { Scroller } from './usePagedScroller';

export interface RowSource<Item> {
  rows: readonly Item[];
  renderRow: (item: Item, index: number) => ReactElement | null;
  keyOf: (item: Item) => string | number;
  /** Rows of one kind take over each other's views while the list scrolls. */
  kindOf?: (item: Item) => string;
  columns?: number;
  /** Where it is known before a row is drawn, a browser can jump to any row of a long list. */
  heightOf?: (item: Item) => number;
  /** How many a browser draws in one go: few where each is much to draw. */
  rowsAtOnce?: number;
}

export interface VirtualRowsProps<Item> extends RowSource<Item> {
  scroller: RefObject<Scroller | null>;
  header: ReactElement;
  footer: ReactElement | null;
  scrollProps: ScrollViewProps;
}
