import type { ReactNode, RefObject } from 'react';
import type { ScrollViewProps } from 'react-native';
import type { Scroller } from '@/ui/lists/usePagedScroller';
import type { FoldingTab } from './FoldingTab';
import type { Fold } from './fold';

export interface FoldingRowsProps {
  header: ReactNode;
  /** Follows the header, and stays in view below the page's bar. */
  pinned: ReactNode;
  barHeight: number;
  fold: Fold;
  isFolded: boolean;
  tabs: readonly FoldingTab[];
  tab: FoldingTab;
  scroller: RefObject<Scroller | null>;
  scrollProps: ScrollViewProps;
}
