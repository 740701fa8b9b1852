import { createContext, memo, type ReactNode, useContext, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type DerivedValue, type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { clipped } from '@/ui/layout/clipped';
import type { PagerItem } from './place';
import { useOutOfReach } from './useOutOfReach';

interface PageSlot {
  slot: number;
  position: SharedValue<number>;
}

const PageSlotContext = createContext<(PageSlot & { beganInView: boolean }) | null>(null);

/** How far the enclosing page has been moved out of view: 0 at rest, 1 above it, -1 below. */
export function usePageOffset(): DerivedValue<number> {
  const place = useContext(PageSlotContext);
  return useDerivedValue(() => (place ? place.position.value - place.slot : 0), [place]);
}

/** Whether the enclosing page was in view when it was first drawn. */
export const useBeganInView = (): boolean => useContext(PageSlotContext)?.beganInView ?? false;

interface PagerPageProps<Item extends PagerItem> extends PageSlot {
  item: Item;
  render: (item: Item) => ReactNode;
  isInView: boolean;
  /** The slot that the box around the pages lies at. */
  home: number;
  size: number;
  isVertical: boolean;
}

export function PagerPage<Item extends PagerItem>(props: PagerPageProps<Item>) {
  const { item, render, isInView, slot, home, position, size, isVertical } = props;
  const box = useOutOfReach(!isInView);
  const [beganInView] = useState(isInView);
  const place = useMemo(() => ({ slot, position, beganInView }), [slot, position, beganInView]);
  const offset = (slot - home) * size;
  return (
    <View
      {...box}
      aria-hidden={!isInView}
      importantForAccessibility={isInView ? 'auto' : 'no-hide-descendants'}
      style={[
        styles.page,
        isVertical
          ? { left: 0, right: 0, top: offset, height: size }
          : { top: 0, bottom: 0, left: offset, width: size },
      ]}
    >
      <PageSlotContext value={place}>
        <Content item={item} render={render as (item: PagerItem) => ReactNode} />
      </PageSlotContext>
    </View>
  );
}

/** Isn't drawn again because the pager is. */
const Content = memo(function Content({
  item,
  render,
}: {
  item: PagerItem;
  render: (item: PagerItem) => ReactNode;
}) {
  return render(item);
});

const styles = StyleSheet.create({
  // In browsers a page that is drawn leaves the others alone.
  page: { position: 'absolute', overflow: clipped, contain: 'strict' } as object,
});
