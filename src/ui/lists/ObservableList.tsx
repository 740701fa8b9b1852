import type { ReactElement } from 'react';
import { FlatList, type StyleProp, type ViewStyle } from 'react-native';
import type { Ref } from '@/core/ref';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';

interface ObservableListProps<T> {
  items: Ref<Ref<T>[]>;
  keyOf: (item: T) => string | number;
  /** Draws one row; it follows its item by itself. */
  row: (item: Ref<T>) => ReactElement;
  style?: StyleProp<ViewStyle>;
}

const rowHeight = 60;

/**
 * Rows of one height over a list that changes under them.
 * @public
 */
export function ObservableList<T>({ items, keyOf, row, style }: ObservableListProps<T>) {
  const held = useRefValue(items);
  return (
    <FlatList
      // A copy, since the list changes in place and would pass for the same.
      data={[...held]}
      keyExtractor={(item) => String(keyOf(item.peek()))}
      getItemLayout={(_, index) => ({ length: rowHeight, offset: rowHeight * index, index })}
      renderItem={({ item }) => row(item)}
      style={style}
    />
  );
}
