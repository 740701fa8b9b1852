import { useRef } from 'react';

interface Numbering {
  /** The number of the first row. */
  first: number;
  /** Where the parts of the list begin: rows that come before others never join theirs. */
  parts: readonly number[];
}

/** Numbers the rows in such a way that each keeps its number when others come or go before it. */
export function useNumbering<Item>(
  rows: readonly Item[],
  keyOf: (item: Item) => string | number,
): Numbering {
  const known = useRef({ rows, first: 0, parts: [0] });
  const { rows: before, first: firstBefore, parts: partsBefore } = known.current;
  if (before !== rows) {
    const first = firstBefore + shiftOf(before, rows, keyOf);
    const left = partsBefore.filter((_start, i) => first < (partsBefore[i + 1] ?? Infinity));
    // Rows may also come back into places that others have left.
    const parts = first < Math.min(...left) ? [first, ...left] : left;
    known.current = { rows, first, parts };
  }
  return known.current;
}

function shiftOf<Item>(
  before: readonly Item[],
  now: readonly Item[],
  keyOf: (item: Item) => string | number,
): number {
  const [oldest] = before;
  const [first] = now;
  // Most rows are added at the end, which changes no number.
  if (first === undefined || oldest === undefined || keyOf(first) === keyOf(oldest)) return 0;
  const placeOf = (item: Item, rows: readonly Item[]) => {
    const key = keyOf(item);
    return rows.findIndex((row) => keyOf(row) === key);
  };
  const gone = placeOf(first, before);
  const added = placeOf(oldest, now);
  // One of them was moved, and most others stand where they were.
  if (gone >= 0 && added >= 0) return 0;
  return gone >= 0 ? gone : -Math.max(0, added);
}
