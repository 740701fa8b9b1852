/*
 * Pagers can lie inside pagers: the inner one goes first, and leaves the finger to the outer one
 * at its end. Fingers and animations move the pages beside React, which only mounts the
 * neighbors of the page in view, in a transition and in parts (`DrawnLater`), so that no swipe
 * waits for them. What a page needs of its place it takes from `usePageOffset`.
 */

import {
  type ReactNode,
  type RefObject,
  startTransition,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { clipped } from '@/ui/layout/clipped';
import { useOwnSwipes } from '@/ui/touch/useOwnSwipes';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import { EnclosingPagersContext } from './enclosingPagers';
import { PagerPage } from './PagerPage';
import { usePagerInput } from './pagerInput';
import { followPages, type PagerItem, type PagerPlace } from './place';
import { useBoxSize } from './useBoxSize';
import { type PagerMotionListener, usePagerMotion } from './usePagerMotion';

export interface PagerHandle {
  /** Goes to a page, in no time unless told how long to take. */
  scrollTo(index: number, duration?: number): void;
}

interface PagerProps<Item extends PagerItem> {
  axis: 'vertical' | 'horizontal';
  items: readonly Item[];
  /** Has to stay the same function as long as the pages need no other content. */
  renderPage: (item: Item) => ReactNode;
  initialIndex?: number;
  /** Told as soon as it is clear which page comes to rest, also where others came or went. */
  onIndexChange?: (index: number) => void;
  onSettledChange?: (isSettled: boolean) => void;
  enabled?: boolean;
  /** Of a page along the axis, where that is known before the pager is measured. */
  pageSize?: number;
  /** Whether a wheel and the arrow keys turn the pages, in browsers. */
  followsKeys?: boolean;
  /** How far the first page is pulled beyond its place; what that does is the caller's. */
  pull?: SharedValue<number>;
  onPullEnd?: (distance: number) => void;
  handle?: RefObject<PagerHandle | null>;
}

const TURN_MS = 250;

/**
 * Android's lists, texts to write in and films hear of a finger only where all boxes around them
 * hold it, so the box of what moves has to lie on the page in view. Elsewhere it stays where it is:
 * browsers would paint all pages anew.
 */
const followsView = Platform.OS === 'android';

/**
 * Pages as large as the view, one at a time. At most the neighbors of the one in view are mounted.
 * A page lies at its slot for as long as it lives; what moves is the layer that holds them all.
 */
export function Pager<Item extends PagerItem>(props: PagerProps<Item>) {
  const { axis, items, renderPage, enabled = true, followsKeys = false, initialIndex = 0 } = props;
  const isVertical = axis === 'vertical';
  const box = useRef<ViewElement>(null);
  const { width, height, onLayout } = useBoxSize(box, props.pageSize !== undefined);
  const size = props.pageSize ?? (isVertical ? height : width);
  const [held, setPlace] = useState<PagerPlace>(() => placeAt(initialIndex, items));
  const place = followPages(held, items);
  if (place !== held) setPlace(place);
  const { index, shift, leaving } = place;

  const latest = useRef({ props, place });
  latest.current = { props, place };
  const toldIndex = useRef(initialIndex);
  useEffect(() => {
    if (toldIndex.current === index) return;
    toldIndex.current = index;
    latest.current.props.onIndexChange?.(index);
  }, [index]);
  const [listener] = useState((): PagerMotionListener => {
    const turnTo = (slot: number) => {
      const { props: now, place: from } = latest.current;
      const next = slot - from.shift;
      const leaving = Math.abs(next - from.index) > 1 ? from.index : null;
      toldIndex.current = next;
      now.onIndexChange?.(next);
      setPlace({ ...placeAt(next, now.items), shift: from.shift, leaving });
    };
    return {
      onLeave(slot) {
        latest.current.props.onSettledChange?.(false);
        const distance = Math.abs(slot - latest.current.place.shift - latest.current.place.index);
        if (distance > 1) turnTo(slot);
        // The pages begin to move first, and the one after the next is made ready meanwhile.
        else if (distance === 1) setTimeout(() => startTransition(() => turnTo(slot)));
      },
      onArrive() {
        if (latest.current.place.leaving !== null) setPlace((now) => ({ ...now, leaving: null }));
        latest.current.props.onSettledChange?.(true);
      },
      onPullEnd: (distance) => latest.current.props.onPullEnd?.(distance),
    };
  });

  const { gesture, pagers, position, target, isHeld, goTo } = usePagerMotion({
    axis,
    isEnabled: enabled && size > 0,
    size,
    first: shift,
    last: shift + items.length - 1,
    initial: index + shift,
    isAtStart: index === 0,
    isAtEnd: index === items.length - 1,
    pull: props.pull,
    listener,
  });
  const scrollTo = (next: number, duration?: number) => goTo(next + shift, duration);
  useImperativeHandle(props.handle, () => ({ scrollTo }));
  useOwnSwipes(box, () => isHeld.value);
  usePagerInput(box, {
    isVertical,
    isEnabled: enabled && followsKeys,
    turn: (by) => goTo(target.value + by, TURN_MS),
  });

  const moved = useAnimatedStyle(() => {
    const offset = -position.value * size;
    return { transform: [isVertical ? { translateY: offset } : { translateX: offset }] };
  }, [size, isVertical]);
  const home = followsView ? index + shift : 0;
  const mounted = items.flatMap((item, i) =>
    Math.abs(i - index) <= 1 || i === leaving ? [{ item, i }] : [],
  );
  return (
    <View ref={box} style={styles.window} onLayout={onLayout}>
      <GestureDetector gesture={gesture}>
        <View style={styles.fill} collapsable={false}>
          <Animated.View
            style={[
              styles.fill,
              styles.layer,
              { [isVertical ? 'top' : 'left']: home * size },
              moved,
            ]}
          >
            <EnclosingPagersContext value={pagers}>
              {size > 0 &&
                mounted.map(({ item, i }) => (
                  <PagerPage
                    key={item.key}
                    item={item}
                    render={renderPage}
                    isInView={i === index}
                    slot={i + shift}
                    home={home}
                    position={position}
                    size={size}
                    isVertical={isVertical}
                  />
                ))}
            </EnclosingPagersContext>
          </Animated.View>
        </View>
      </GestureDetector>
    </View>
  );
}

const placeAt = (index: number, items: readonly PagerItem[]): PagerPlace => ({
  index,
  shift: 0,
  key: items[index]?.key ?? null,
  leaving: null,
});

const styles = StyleSheet.create({
  window: { flex: 1, overflow: clipped },
  fill: { flex: 1 },
  layer: { willChange: 'transform' } as object,
});
