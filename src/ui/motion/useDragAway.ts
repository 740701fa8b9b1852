import { useMemo, useRef } from 'react';
import { Animated, type GestureResponderHandlers, PanResponder } from 'react-native';
import { nativeDriver } from './motion';

/** A finger means it once it has moved so far, or leaves so fast (in points for each millisecond). */
const BEGINS_AT = 8;
const FAR = 0.35;
const FAST = 0.4;
const BACK_MS = 180;

interface DragAway {
  axis: 'x' | 'y';
  /** Which way it leaves. */
  towards: 1 | -1;
  size: number;
  onAway: () => void;
}

/** Lets what floats above a page follow a finger that pushes it out. It stays where that is too little. */
export function useDragAway({ axis, towards, size, onAway }: DragAway): {
  offset: Animated.Value;
  handlers: GestureResponderHandlers;
} {
  const offset = useRef(new Animated.Value(0)).current;
  const away = useRef(onAway);
  away.current = onAway;
  const { panHandlers } = useMemo(() => {
    const along = (dx: number, dy: number) => (axis === 'x' ? dx : dy) * towards;
    const across = (dx: number, dy: number) => Math.abs(axis === 'x' ? dy : dx);
    const settle = (toValue: number, done?: () => void) =>
      Animated.timing(offset, {
        toValue,
        duration: BACK_MS,
        useNativeDriver: nativeDriver,
        // A finger may take it again on the way.
      }).start(({ finished }) => finished && done?.());
    const isPush = (_: unknown, { dx, dy }: { dx: number; dy: number }) =>
      along(dx, dy) > BEGINS_AT && along(dx, dy) > across(dx, dy);
    return PanResponder.create({
      onMoveShouldSetPanResponder: isPush,
      onMoveShouldSetPanResponderCapture: isPush,
      onPanResponderMove: (_, { dx, dy }) => offset.setValue(towards * Math.max(0, along(dx, dy))),
      onPanResponderRelease: (_, { dx, dy, vx, vy }) => {
        const leaves = along(dx, dy) > size * FAR || along(vx, vy) > FAST;
        if (leaves) settle(towards * size, () => away.current());
        else settle(0);
      },
      onPanResponderTerminate: () => settle(0),
    });
  }, [axis, towards, size, offset]);
  return { offset, handlers: panHandlers };
}
