import { type ReactNode, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { ReorderableItem } from './ReorderableItem';
import { dropDistance, dropIndex, makeWay, type Span, spansOf } from './reorder';

interface ReorderableListProps<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string | number;
  /** The name of an item for screen readers, while it is moved. */
  nameOf: (item: Item) => string;
  renderItem: (item: Item) => ReactNode;
  /** An item was dropped; `to` is its index in the new order, which `movedItem` makes. */
  onReorder: (from: number, to: number) => void;
  horizontal?: boolean;
  gap?: number;
  /** Everything stays where it is, as while an order is being saved. */
  disabled?: boolean;
}

interface Drag {
  from: number;
  to: number;
}

/**
 * A short list whose items are dragged to another place: held on phones, by a handle elsewhere. The
 * scroller in `ScrollerContext` goes along; `PagedScrollView` provides itself.
 */
export function ReorderableList<Item>(props: ReorderableListProps<Item>) {
  const { items, keyOf, nameOf, renderItem, horizontal = false, gap = 0, disabled = false } = props;
  const [drag, setDrag] = useState<Drag | null>(null);
  /** How long each item is. Browsers don't tell when one moves, so places are worked out. */
  const sizes = useRef(new Map<string | number, number>());
  const latest = useRef(props);
  latest.current = props;

  const actions = useMemo(() => {
    const spans = (): Span[] => {
      const { items, keyOf, gap = 0 } = latest.current;
      return spansOf(
        items.map((item) => sizes.current.get(keyOf(item)) ?? 0),
        gap,
      );
    };
    return {
      move(from: number, distance: number) {
        const to = dropIndex(spans(), from, distance);
        setDrag((now) => (now?.from === from && now.to === to ? now : { from, to }));
      },
      restAt: (from: number, distance: number) =>
        dropDistance(spans(), from, dropIndex(spans(), from, distance)),
      drop(from: number, distance: number) {
        const to = dropIndex(spans(), from, distance);
        setDrag(null);
        if (to !== from) latest.current.onReorder(from, to);
      },
      step(from: number, by: number) {
        const to = from + by;
        if (latest.current.disabled) return;
        if (to >= 0 && to < latest.current.items.length) latest.current.onReorder(from, to);
      },
    };
  }, []);

  const dragged = drag && items[drag.from];
  const room = dragged ? (sizes.current.get(keyOf(dragged)) ?? 0) + gap : 0;
  return (
    <GestureHandlerRootView style={[styles.list, horizontal && styles.row, { gap }]}>
      {items.map((item, index) => (
        <ReorderableItem
          key={keyOf(item)}
          index={index}
          name={nameOf(item)}
          horizontal={horizontal}
          disabled={disabled}
          isAlone={items.length === 1}
          isMoving={drag !== null}
          isDragged={drag?.from === index}
          shift={drag ? makeWay(index, drag.from, drag.to, room) : 0}
          actions={actions}
          onLayout={({ width, height }) =>
            sizes.current.set(keyOf(item), horizontal ? width : height)
          }
        >
          {renderItem(item)}
        </ReorderableItem>
      ))}
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 0, flexBasis: 'auto' },
  row: { flexDirection: 'row' },
});
