import { useContext, useEffect, useMemo, useState } from 'react';
import { type PanGestureActiveEvent, usePanGesture } from 'react-native-gesture-handler';
import { Easing, type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { EnclosingPagersContext } from './enclosingPagers';
import { PulledEdgeContext } from './pulledEdge';
import { settleTime, targetOf } from './release';

interface PagerMotionOptions {
  axis: 'vertical' | 'horizontal';
  isEnabled: boolean;
  /** Of a page, along the axis. */
  size: number;
  /** The slots between which the pager moves, and the one where it stands at first. */
  first: number;
  last: number;
  initial: number;
  /** Whether the page in view has no other before it, or after it. */
  isAtStart: boolean;
  isAtEnd: boolean;
  pull?: SharedValue<number>;
  /** Has to stay the same object. */
  listener: PagerMotionListener;
}

export interface PagerMotionListener {
  /** The pager is on its way to a slot. */
  onLeave(slot: number): void;
  onArrive(): void;
  onPullEnd(distance: number): void;
}

const RUBBER = 0.3;
/** How far a finger moves along the pager, or across it, before it is clear what it is about. */
const ACTIVE: [number, number] = [-10, 10];
const ACROSS: [number, number] = [-20, 20];
/**
 * The distance after which a pager at its end leaves the finger to the one around it. It is shorter
 * than that of its own swipe.
 */
const LEAVING = 5;
const NEVER = 10_000;

const standardEase = Easing.bezierFn(0.25, 0.1, 0.25, 1);
const easeOut = Easing.out(Easing.cubic);

/** Moves a pager without React: under a finger, and on to where it comes to rest. */
export function usePagerMotion(options: PagerMotionOptions) {
  const { axis, isEnabled, size, first, last, isAtStart, isAtEnd, pull, listener } = options;
  const isVertical = axis === 'vertical';
  /** Where the pager stands, in slots. */
  const position = useSharedValue(options.initial);
  const target = useSharedValue(options.initial);
  const start = useSharedValue({ position: 0, translation: 0 });
  const bounds = useSharedValue({ first, last, size });
  /** Whether a finger moves the pager. */
  const isHeld = useSharedValue(false);
  useEffect(() => {
    bounds.value = { first, last, size };
  }, [bounds, first, last, size]);

  const [{ onLeave, onArrive, onPullEnd }] = useState(listener);
  const [moveTo] = useState(() => (slot: number, duration: number, easing = standardEase) => {
    'worklet';
    target.value = slot;
    scheduleOnRN(onLeave, slot);
    position.value = withTiming(slot, { duration, easing }, (finished) => {
      'worklet';
      if (finished) scheduleOnRN(onArrive);
    });
  });

  const around = useContext(EnclosingPagersContext);
  const outer = around[axis];
  const isNested = outer.length > 0;
  const pulledEdge = useContext(PulledEdgeContext);
  const toStart = isNested && isAtStart ? LEAVING : NEVER;
  const toEnd = isNested && isAtEnd ? -LEAVING : -NEVER;

  // A gesture that is configured anew costs as much as drawing a page.
  const config = useMemo(() => {
    const along = (event: PanGestureActiveEvent) => {
      'worklet';
      return isVertical ? event.translationY : event.translationX;
    };
    const ends: [number, number] = [toEnd, toStart];
    return {
      enabled: isEnabled,
      // Two fingers have something else in mind.
      maxPointers: 1,
      block: outer,
      hitSlop: !isVertical && pulledEdge > 0 ? { left: -pulledEdge } : undefined,
      activeOffsetX: isVertical ? undefined : ACTIVE,
      activeOffsetY: isVertical ? ACTIVE : undefined,
      failOffsetX: isVertical ? ACROSS : ends,
      failOffsetY: isVertical ? ends : ACROSS,
      onActivate: (event: PanGestureActiveEvent) => {
        'worklet';
        isHeld.value = true;
        start.value = { position: position.value, translation: along(event) };
      },
      onUpdate: (event: PanGestureActiveEvent) => {
        'worklet';
        const { first, last, size } = bounds.value;
        const wanted = start.value.position - (along(event) - start.value.translation) / size;
        const beyond = Math.max(first - wanted, 0);
        if (pull) pull.value = beyond * size;
        if (beyond > 0) position.value = pull ? first : first - beyond * RUBBER;
        else position.value = Math.min(wanted, last + (wanted - last) * RUBBER);
      },
      onDeactivate: (event: PanGestureActiveEvent & { canceled: boolean }) => {
        'worklet';
        isHeld.value = false;
        const { first, last, size } = bounds.value;
        const speed = -(isVertical ? event.velocityY : event.velocityX) / size;
        const isPulled = pull !== undefined && pull.value > 0;
        const velocity = event.canceled || isPulled ? 0 : speed;
        const from = target.value;
        const moved = position.value - start.value.position;
        const wanted = targetOf({ from, moved, position: position.value, velocity });
        const slot = Math.min(Math.max(wanted, first), last);
        moveTo(slot, settleTime(slot - position.value, velocity), easeOut);
        if (isPulled) scheduleOnRN(onPullEnd, pull.value);
      },
    };
  }, [
    isEnabled,
    isVertical,
    outer,
    pulledEdge,
    toStart,
    toEnd,
    pull,
    position,
    target,
    start,
    bounds,
    isHeld,
    moveTo,
    onPullEnd,
  ]);
  const gesture = usePanGesture(config);

  // Which gesture it is doesn't change with what it does.
  const [own] = useState(gesture);
  const pagers = useMemo(
    () => ({ ...around, [axis]: [...outer, own] }),
    [around, axis, outer, own],
  );

  /** Goes to a slot, in no time unless told how long to take. */
  const goTo = (wanted: number, duration = 0) => {
    const slot = Math.min(Math.max(wanted, first), last);
    if (duration > 0) return moveTo(slot, duration);
    target.value = slot;
    position.value = slot;
    onLeave(slot);
    onArrive();
  };
  return { gesture, pagers, position, target, isHeld, goTo };
}
