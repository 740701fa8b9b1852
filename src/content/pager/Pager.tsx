import {
  type ReactNode,
  type RefObject,
  useContext,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
} from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { EnclosingPagersContext } from './enclosingPagers';
import { PagerPage } from './PagerPage';
import { usePagerInput } from './pagerInput';
import { followPages, type PagerItem, type PagerPlace } from './place';
import { type Release, settleTime, targetOf } from './release';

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
  /** Told as soon as it is clear which page comes to rest. */
  onIndexChange?: (index: number) => void;
  onSettledChange?: (isSettled: boolean) => void;
  enabled?: boolean;
  /** Whether a wheel and the arrow keys turn the pages, in browsers. */
  followsKeys?: boolean;
  /** How far the first page is pulled beyond its place; what that does is the caller's. */
  pull?: SharedValue<number>;
  onPullEnd?: (distance: number) => void;
  handle?: RefObject<PagerHandle | null>;
}

const RUBBER = 0.3;
/** How far a finger moves along the pager, or across it, before it is clear what it is about. */
const ACTIVE: [number, number] = [-10, 10];
const ACROSS: [number, number] = [-20, 20];
/** Before its own swipe would begin, a pager at its end leaves the finger to the one around it. */
const LEAVING = 5;
const NEVER = 10_000;
const standardEase = Easing.bezierFn(0.25, 0.1, 0.25, 1);
const easeOut = Easing.out(Easing.cubic);

/**
 * Pages as large as the view, one at a time. At most the neighbours of the one in view are mounted.
 * A page lies at its slot for as long as it lives; what moves is the layer that holds them all.
 */
export function Pager<Item extends PagerItem>(props: PagerProps<Item>) {
  const { axis, items, renderPage, enabled = true, followsKeys = false, pull } = props;
  const isVertical = axis === 'vertical';
  const [size, setSize] = useState(0);
  const [held, setPlace] = useState<PagerPlace>(() => ({
    index: props.initialIndex ?? 0,
    shift: 0,
    key: null,
    leaving: null,
  }));
  const place = followPages(held, items);
  if (place !== held) setPlace(place);

  const { index, shift, leaving } = place;
  const latest = useRef({ props, place });
  latest.current = { props, place };

  const first = shift;
  const last = shift + items.length - 1;
  /** In slots, as everything that runs beside React. */
  const position = useSharedValue(index + shift);
  const target = useSharedValue(index + shift);
  const start = useSharedValue({ position: 0, translation: 0 });

  const leaveFor = (slot: number) => {
    const { props: now, place: from } = latest.current;
    const next = slot - from.shift;
    now.onSettledChange?.(false);
    if (next === from.index) return;
    setPlace({ ...from, index: next, key: null, leaving: from.index });
    now.onIndexChange?.(next);
  };
  const arrive = () => {
    setPlace((now) => (now.leaving === null ? now : { ...now, leaving: null }));
    latest.current.props.onSettledChange?.(true);
  };

  const endPull = (distance: number) => latest.current.props.onPullEnd?.(distance);

  const moveTo = (slot: number, duration: number, easing = standardEase) => {
    'worklet';
    target.value = slot;
    scheduleOnRN(leaveFor, slot);
    position.value = withTiming(slot, { duration, easing }, (finished) => {
      'worklet';
      if (finished) scheduleOnRN(arrive);
    });
  };

  const around = useContext(EnclosingPagersContext);
  const outer = around[axis];
  const ends: [number, number] | undefined =
    outer.length > 0
      ? [index === items.length - 1 ? -LEAVING : -NEVER, index === 0 ? LEAVING : NEVER]
      : undefined;
  const pan = usePanGesture({
    enabled: enabled && size > 0,
    block: outer,
    activeOffsetX: isVertical ? undefined : ACTIVE,
    activeOffsetY: isVertical ? ACTIVE : undefined,
    failOffsetX: isVertical ? ACROSS : ends,
    failOffsetY: isVertical ? ends : ACROSS,
    onActivate: (event) => {
      'worklet';
      const translation = isVertical ? event.translationY : event.translationX;
      start.value = { position: position.value, translation };
    },
    onUpdate: (event) => {
      'worklet';
      const translation = isVertical ? event.translationY : event.translationX;
      const wanted = start.value.position - (translation - start.value.translation) / size;
      const beyond = Math.max(first - wanted, 0);
      if (pull) pull.value = beyond * size;
      if (beyond > 0) position.value = pull ? first : first - beyond * RUBBER;
      else position.value = Math.min(wanted, last + (wanted - last) * RUBBER);
    },
    onDeactivate: (event) => {
      'worklet';
      const velocity = -(isVertical ? event.velocityY : event.velocityX) / size;
      const release: Release = {
        from: target.value,
        moved: position.value - start.value.position,
        position: position.value,
        velocity: event.canceled || (pull && pull.value > 0) ? 0 : velocity,
      };
      const slot = Math.min(Math.max(targetOf(release), first), last);
      moveTo(slot, settleTime(slot - release.position, velocity), easeOut);
      if (pull && pull.value > 0) scheduleOnRN(endPull, pull.value);
    },
  });

  const scrollTo = (next: number, duration = 0) => {
    const slot = Math.min(Math.max(next + shift, first), last);
    if (duration > 0) {
      moveTo(slot, duration);
      return;
    }
    target.value = slot;
    position.value = slot;
    leaveFor(slot);
    arrive();
  };
  useImperativeHandle(props.handle, () => ({ scrollTo }));
  const box = usePagerInput({
    isVertical,
    isEnabled: enabled && followsKeys,
    turn: (by) => scrollTo(latest.current.place.index + by, 250),
  });

  const moved = useAnimatedStyle(() => {
    const offset = -position.value * size;
    return { transform: [isVertical ? { translateY: offset } : { translateX: offset }] };
  }, [size, isVertical]);

  // Its callbacks change with the pages, but which gesture it is doesn't.
  const [own] = useState(pan);
  const within = useMemo(
    () => ({ ...around, [axis]: [...around[axis], own] }),
    [around, axis, own],
  );

  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setSize(isVertical ? layout.height : layout.width);
  const mounted = items.flatMap((item, i) =>
    Math.abs(i - index) <= 1 || i === leaving ? [{ item, i }] : [],
  );
  return (
    <View ref={box} style={styles.window} onLayout={measure}>
      <GestureDetector gesture={pan}>
        <View style={styles.fill} collapsable={false}>
          <Animated.View style={[styles.fill, styles.layer, moved]}>
            <EnclosingPagersContext value={within}>
              {size > 0 &&
                mounted.map(({ item, i }) => (
                  <PagerPage
                    key={item.key}
                    item={item}
                    render={renderPage}
                    isInView={i === index}
                    slot={i + shift}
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

const styles = StyleSheet.create({
  window: { flex: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  layer: { willChange: 'transform' } as object,
});
