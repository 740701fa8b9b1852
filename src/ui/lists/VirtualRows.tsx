import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { type RefObject, useImperativeHandle, useRef } from 'react';
import type { ScrollViewInstance } from 'react-native';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import type { VirtualRowsProps } from './virtualRowsProps';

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
  return (
    <FlashList
      {...scrollProps}
      ref={list}
      data={rows}
      numColumns={columns}
      keyExtractor={(item) => String(keyOf(item))}
      getItemType={kindOf}
      renderItem={({ item, index }) => (
        // The list reuses its views: the key keeps a row's state from the next item.
        <ErrorBoundary key={isStateless ? undefined : keyOf(item)} name="row of a list" of={item}>
          {renderRow(item, index)}
        </ErrorBoundary>
      )}
      ListHeaderComponent={header}
      ListFooterComponent={footer}
    />
  );
}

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
