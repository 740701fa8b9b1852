import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { screenLogicalSize } from '@/ui/layout/screenSize';
import { space } from '@/ui/theme/spacing';
import { useIsOnScreen } from '@/ui/visibility/useIsOnScreen';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

interface GridLayoutProps<Item> {
  items: readonly Item[];
  renderItem: (item: Item, index: number) => ReactNode;
  keyOf: (item: Item) => string | number;
  /** How many stand side by side; or, without it, how wide one may be at most. */
  columns?: number;
  maxItemWidth?: number;
  /** Between the rows, and between the items of a row. */
  rowSpacing?: number;
  columnSpacing?: number;
  maxRows?: number;
  /** Hears whether any of it can be seen. */
  onInView?: (isInView: boolean) => void;
}

export function gridColumns(width: number, maxItemWidth: number, spacing: number): number {
  return Math.max(Math.ceil(width / (maxItemWidth + spacing)), 1);
}

/** Items of the same width in rows; a short last row starts at the left. */
export function GridLayout<Item>({
  items,
  renderItem,
  keyOf,
  maxItemWidth = Number.POSITIVE_INFINITY,
  rowSpacing = 0,
  columnSpacing = 0,
  maxRows = Number.POSITIVE_INFINITY,
  onInView,
  ...props
}: GridLayoutProps<Item>) {
  // Most grids are as wide as their page allows: what stands below them needn't move.
  const [width, setWidth] = useState(() => screenLogicalSize().width - 2 * space.md);
  const columns = props.columns ?? gridColumns(width, maxItemWidth, columnSpacing);
  const rowCount = Math.min(Math.ceil(items.length / columns), maxRows);
  const rows = Array.from({ length: rowCount }, (_, row) => row * columns);
  return (
    <View
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={{ rowGap: rowSpacing }}
    >
      {onInView && <InViewMark onInView={onInView} />}
      {rows.map((first) => (
        <View key={first} style={[styles.row, { columnGap: columnSpacing }]}>
          {Array.from({ length: columns }, (_, i) => {
            const item = items[first + i];
            const key = item === undefined ? `rest ${i}` : keyOf(item);
            return (
              <View key={key} style={styles.cell}>
                {item !== undefined && renderItem(item, first + i)}
              </View>
            );
          })}
        </View>
      ))}
    </View>
  );
}

/** As large as the grid, and nothing to see. */
function InViewMark({ onInView }: { onInView: (isInView: boolean) => void }) {
  const mark = useRef<ViewElement>(null);
  const isInView = useIsOnScreen(mark);
  const listener = useRef(onInView);
  listener.current = onInView;
  useEffect(() => listener.current(isInView), [isInView]);
  return <View ref={mark} style={styles.mark} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  cell: { flex: 1, minWidth: 0 },
  mark: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
