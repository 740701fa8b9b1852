import { useImperativeHandle, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet } from 'react-native';
import { space } from '@/ui/theme/spacing';
import { BrowserRows, useNearby } from './BrowserRows';
import type { RowsFromEndProps } from './rowsFromEndProps';
import { useNumbering } from './useNumbering';

/** More than fill the highest frame. */
const FIRST_ROWS = 20;
/**
 * Browsers keep the first thing in view where it is, which is wrong for the oldest row: it loses its
 * date and its name when others come before it, and what is below has to stay.
 */
const CHANGING_PX = 700;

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
    const fromOldest = scrollHeight - clientHeight - fromNewest;
    node.style.overflowAnchor = fromOldest < CHANGING_PX ? 'none' : '';
    onPlaceChange({ fromNewest, fromOldest });
  };
  const nearby = useNearby(view, tellPlace);
  const { first, parts } = useNumbering(rows, keyOf);
  return (
    <ScrollView
      ref={view}
      onScroll={tellPlace}
      scrollEventThrottle={50}
      style={styles.upwards}
      contentContainerStyle={styles.rows}
    >
      {header}
      <BrowserRows
        rows={rows}
        renderRow={renderRow}
        keyOf={keyOf}
        nearby={nearby}
        firstLine={first}
        parts={parts}
        drawnAtOnce={FIRST_ROWS}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  upwards: { flexDirection: 'column-reverse' },
  rows: { paddingBottom: space.lg },
});
