import type { ReactElement, RefObject } from 'react';
import type { ScrollViewProps } from 'react-native';
import type { Scroller } from './usePagedScroller';

export interface RowSource<Item> {
  rows: readonly Item[];
  /**
   * A row is drawn again only for another item, place or `renderRow`. What else it shows, it follows
   * by itself, or the function is made anew with it.
   */
  renderRow: (item: Item, index: number) => ReactElement | null;
  keyOf: (item: Item) => string | number;
  /** Phones lay out rows of one kind in each other's places while the list scrolls. */
  kindOf?: (item: Item) => string;
  /**
   * Rows have no state of their own, nor has anything in them: phones then show the next items in
   * their views, which costs less than new ones.
   */
  isStateless?: boolean;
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
