import { useImperativeHandle, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet } from 'react-native';
import { space } from '@/ui/theme/spacing';
import { BrowserRows, useNearby } from './BrowserRows';
import type { RowsFromEndProps } from './rowsFromEndProps';

/** More than fill the highest frame. */
const FIRST_ROWS = 20;

/**
 * A scroller that counts from its last row, as a conversation does: whatever comes before the rows
 * in view, and however high its own place is, those stay where they are.
 */
export function RowsFromEnd<Item>(props: RowsFromEndProps<Item>) {
  const { rows, renderRow, keyOf, handle, header, onPlaceChange } = props;
  const view = useRef<ScrollViewInstance>(null);
  useImperativeHandle(handle, () => ({
    scrollToNewest: () => view.current?.scrollTo({ y: 0, animated: false }),
  }));
  const tellPlace = () => {
    const node = view.current?.getScrollableNode() as unknown as HTMLElement | undefined;
    // Without a height the page is hidden, and nothing is known of its list.
    if (!node?.clientHeight) return;
    const { scrollTop, scrollHeight, clientHeight } = node;
    const fromNewest = Math.max(0, -scrollTop);
    onPlaceChange({ fromNewest, fromOldest: scrollHeight - clientHeight - fromNewest });
  };
  const nearby = useNearby(view, tellPlace);
  return (
    <ScrollView
      ref={view}
      onScroll={tellPlace}
      scrollEventThrottle={50}
      style={styles.upwards}
      contentContainerStyle={styles.rows}
    >
      {/* Browsers keep in place what they see first, which has to be a row. */}
      <div style={{ overflowAnchor: 'none' }}>{header}</div>
      <BrowserRows
        rows={rows}
        renderRow={renderRow}
        keyOf={keyOf}
        nearby={nearby}
        firstLine={useFirstNumber(rows, keyOf)}
        drawnAtOnce={FIRST_ROWS}
      />
    </ScrollView>
  );
}

/** Numbers the rows in such a way that each keeps its number when others come or go before it. */
function useFirstNumber<Item>(
  rows: readonly Item[],
  keyOf: (item: Item) => string | number,
): number {
  const known = useRef({ rows, first: 0 });
  const { rows: before, first } = known.current;
  if (before === rows) return first;
  known.current = { rows, first: first + shiftOf(before, rows, keyOf) };
  return known.current.first;
}

function shiftOf<Item>(
  before: readonly Item[],
  now: readonly Item[],
  keyOf: (item: Item) => string | number,
): number {
  const [oldest] = before;
  const [first] = now;
  // Most rows come at the end, which moves none.
  if (first === undefined || oldest === undefined || keyOf(first) === keyOf(oldest)) return 0;
  const placeOf = (item: Item, rows: readonly Item[]) => {
    const key = keyOf(item);
    return rows.findIndex((row) => keyOf(row) === key);
  };
  const gone = placeOf(first, before);
  return gone >= 0 ? gone : -Math.max(0, placeOf(oldest, now));
}

const styles = StyleSheet.create({
  upwards: { flexDirection: 'column-reverse' },
  rows: { paddingBottom: space.lg },
});
