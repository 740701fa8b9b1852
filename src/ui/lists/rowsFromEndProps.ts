import type { ReactElement, RefObject } from 'react';
import type { RowSource } from './virtualRowsProps';

/** How far the view is from both ends, in pixels. */
export interface PlaceInList {
  fromNewest: number;
  fromOldest: number;
}

export interface RowsFromEndProps<Item>
  extends Pick<RowSource<Item>, 'rows' | 'renderRow' | 'keyOf'> {
  handle: RefObject<{ scrollToNewest(): void } | null>;
  /** Stands before the oldest row. */
  header: ReactElement | null;
  /** Hears of every move, and when the rows have another size. */
  onPlaceChange: (place: PlaceInList) => void;
}
