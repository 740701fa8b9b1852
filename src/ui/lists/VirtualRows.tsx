import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { memo, type RefObject, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import type { ScrollViewInstance } from 'react-native';
import { isLargeScreen } from '@/platform/orientation';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import type { RowSource, VirtualRowsProps } from './virtualRowsProps';

/** Up to here a list counts as at its top. */
const TOP_PX = 10;

/** A scroller that draws only the rows in view. */
export function VirtualRows<Item>({
  rows,
  renderRow,
  keyOf,
  kindOf,
  isStateless = false,
  columns,
  scroller,
  header,
  footer,
  scrollProps,
}: VirtualRowsProps<Item>) {
  const list = useRef<FlashListRef<Item>>(null);
  useImperativeHandle(scroller, () => ({
    scrollTo: ({ y, animated }) => list.current?.scrollToOffset({ offset: y, animated }),
    getView: () => (list.current?.getNativeScrollRef() as ScrollViewInstance | undefined) ?? null,
  }));
  useStayingAtTop(list, rows, keyOf);
  const lookAtMiddle = useStayingInMiddle(list, rows, columns);
  return (
    <FlashList
      {...scrollProps}
      onScroll={(event) => {
        lookAtMiddle();
        scrollProps.onScroll?.(event);
      }}
      ref={list}
      data={rows}
      numColumns={columns}
      keyExtractor={(item) => String(keyOf(item))}
      getItemType={kindOf}
      renderItem={({ item, index }) => (
        // The list reuses its views: the key keeps a row's state from the next item.
        <Row
          key={isStateless ? undefined : keyOf(item)}
          {...{ item, index }}
          renderRow={renderRow as RowProps['renderRow']}
        />
      )}
      ListHeaderComponent={header}
      ListFooterComponent={footer}
    />
  );
}

interface RowProps extends Pick<RowSource<unknown>, 'renderRow'> {
  item: unknown;
  index: number;
}

/** Drawn again for another item, place or `renderRow`, and not whenever the list hears of more. */
const Row = memo(({ item, index, renderRow }: RowProps) => (
  <ErrorBoundary name="row of a list" of={item}>
    {renderRow(item, index)}
  </ErrorBoundary>
));

/**
 * The list keeps the first row in view in its place, also at the very top: whatever is new there
 * would come in out of sight. It lets go of that row when the layout is about to be animated, which
 * is all that it is told here.
 */
function useStayingAtTop<Item>(
  list: RefObject<FlashListRef<Item> | null>,
  rows: readonly Item[],
  keyOf: (item: Item) => string | number,
): void {
  const first = useRef<string | number | null>(null);
  const hasRowsAbove = rows.findIndex((item) => keyOf(item) === first.current) > 0;
  if (hasRowsAbove && list.current && list.current.getAbsoluteLastScrollOffset() <= TOP_PX)
    list.current.prepareForLayoutAnimationRender();
  if (rows.length > 0) first.current = keyOf(rows[0] as Item);
}

/**
 * A turned tablet gives a grid other columns, and so does a phone that is folded or unfolded. The
 * list would stay at its offset, where other items are then: it goes to the one that was in the
 * middle of the view. A small phone is only turned for what lies above the list, and is back at the
 * same offset afterwards. Returns what has to run on scroll.
 */
function useStayingInMiddle<Item>(
  list: RefObject<FlashListRef<Item> | null>,
  rows: readonly Item[],
  columns: number | undefined,
): () => void {
  const drawn = useRef({ rows, columns, isLarge: isLargeScreen() });
  // Android lays the rows out in their new width before anybody hears of the turn.
  const middle = useRef<number | null>(null);
  const look = () => {
    middle.current = list.current && middleOf(list.current);
  };
  useLayoutEffect(() => {
    const before = drawn.current;
    // The screen may change some time before the columns do.
    if (before.rows === rows && before.columns === columns) return;
    const isLarge = isLargeScreen();
    drawn.current = { rows, columns, isLarge };
    // Another tab's rows have columns and a place of their own.
    if (before.rows !== rows) return look();
    if (middle.current === null || !(before.isLarge || isLarge)) return;
    // The list of a covered page can measure 0, and would go to its top.
    if (!list.current?.getWindowSize().height) return;
    void list.current.scrollToIndex({ index: middle.current, viewPosition: 0.5 });
  });
  return look;
}

/** The item in the middle of the view, unless something above the rows is still in it. */
function middleOf<Item>(list: FlashListRef<Item>): number | null {
  if (list.getAbsoluteLastScrollOffset() <= list.getFirstItemOffset()) return null;
  const { startIndex, endIndex } = list.computeVisibleIndices();
  return Math.floor((startIndex + endIndex) / 2);
}
