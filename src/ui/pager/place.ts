/** An item with a key, so that its page keeps its state when others come or go. */
export interface PagerItem {
  readonly key: string;
}

/** Where a pager stands among its pages. */
export interface PagerPlace {
  /** The page in view, or on its way there. */
  index: number;
  /**
   * The difference between a page's index and its slot, which grows when pages come or go before
   * the one in view.
   */
  shift: number;
  /** The key of the page in view; none until it was looked up. */
  key: string | null;
  /** The page that is still on its way out. */
  leaving: number | null;
}

/** Stays with the page in view when others come or go, and in bounds when that one has gone. */
export function followPages(place: PagerPlace, items: readonly PagerItem[]): PagerPlace {
  const { index, shift, key } = place;
  if (items[index] && items[index]?.key === key) return place;
  const found = key === null ? -1 : items.findIndex((item) => item.key === key);
  if (found >= 0) return { index: found, shift: shift + index - found, key, leaving: null };
  const next = Math.max(0, Math.min(index, items.length - 1));
  // The page that comes into view takes the slot at which the pager stands.
  return { ...place, index: next, shift: shift + index - next, key: items[next]?.key ?? null };
}
