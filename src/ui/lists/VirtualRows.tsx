import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useImperativeHandle, useRef } from 'react';
import type { ScrollViewInstance } from 'react-native';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import type { VirtualRowsProps } from './virtualRowsProps';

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
