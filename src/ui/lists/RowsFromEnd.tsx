/*
 * For conversations. Keep `renderRow` the same function: then a new row draws only itself.
 */

import { useImperativeHandle, useMemo, useRef } from 'react';
import {
  FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  StyleSheet,
} from 'react-native';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { space } from '@/ui/theme/spacing';
import type { RowsFromEndProps } from './rowsFromEndProps';

/** Rows that come while the newest one is in view push the others up. */
const keepsPlace = { minIndexForVisible: 0, autoscrollToTopThreshold: 20 };

/**
 * A scroller that counts from its last row, as a conversation does: whatever comes before the rows
 * in view, and however high its own place is, those stay where they are.
 */
export function RowsFromEnd<Item>(props: RowsFromEndProps<Item>) {
  const { rows, renderRow, keyOf, handle, header, onPlaceChange } = props;
  const list = useRef<FlatList<Item>>(null);
  const size = useRef({ content: 0, view: 0, offset: 0 });
  const newestFirst = useMemo(() => rows.toReversed(), [rows]);
  useImperativeHandle(handle, () => ({
    scrollToNewest: () => list.current?.scrollToOffset({ offset: 0, animated: false }),
  }));
  const tellPlace = () => {
    const { content, view, offset } = size.current;
    if (view === 0) return;
    const fromNewest = Math.max(0, offset);
    onPlaceChange({ fromNewest, fromOldest: Math.max(0, content - view - fromNewest) });
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    size.current.offset = nativeEvent.contentOffset.y;
    tellPlace();
  };
  return (
    <FlatList
      ref={list}
      inverted
      data={newestFirst}
      keyExtractor={(item) => String(keyOf(item))}
      renderItem={({ item, index }) => (
        <ErrorBoundary name="row of a list">
          {renderRow(item, rows.length - 1 - index)}
        </ErrorBoundary>
      )}
      ListFooterComponent={header ?? undefined}
      contentContainerStyle={styles.rows}
      initialNumToRender={15}
      maintainVisibleContentPosition={keepsPlace}
      keyboardShouldPersistTaps="handled"
      // Rich text has no key that puts the keyboard of an iPhone away.
      keyboardDismissMode="on-drag"
      // Without `scrollEventThrottle`: phones would drop the event that says where it came to rest.
      onScroll={onScroll}
      onLayout={({ nativeEvent }) => {
        size.current.view = nativeEvent.layout.height;
        tellPlace();
      }}
      onContentSizeChange={(_width, height) => {
        size.current.content = height;
        tellPlace();
      }}
    />
  );
}

// The list stands on its head.
const styles = StyleSheet.create({ rows: { paddingTop: space.lg } });
