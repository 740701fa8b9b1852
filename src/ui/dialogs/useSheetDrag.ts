import { useEffect, useMemo, useRef, useState } from 'react';
import { Animated, PanResponder, type PanResponderGestureState } from 'react-native';
import { Ref } from '@/core/ref';
import { easeOutExpo, nativeDriver } from '@/ui/motion/motion';

const FLING_VELOCITY = 0.6;

export interface SheetDragOptions {
  /** How far below its open place the sheet rests at first; 0 for a sheet that can't grow. */
  restAt: number;
  /** Let go further down than this, it closes. Asked then: what is in the sheet can grow. */
  closesBelow: () => number;
  /** False when the sheet stays, at least for now. */
  close: () => boolean;
}

/**
 * Moves a sheet with the finger: up to its full height, back to rest, or down until it closes.
 * `isOpen` tells whether it has all its height, which is when its content may scroll.
 */
export function useSheetDrag({ restAt, closesBelow, close }: SheetDragOptions) {
  const offset = useRef(new Animated.Value(restAt)).current;
  const [isOpen] = useState(() => new Ref(restAt === 0));
  const latest = useRef({ restAt, closesBelow, close });
  latest.current = { restAt, closesBelow, close };

  useEffect(() => {
    if (!isOpen.peek()) offset.setValue(restAt);
  }, [isOpen, offset, restAt]);

  const drag = useMemo(() => {
    const glideTo = (toValue: number) => {
      isOpen.set(toValue === 0);
      Animated.timing(offset, {
        toValue,
        duration: 300,
        easing: easeOutExpo,
        useNativeDriver: nativeDriver,
      }).start();
    };
    const startOf = () => (isOpen.peek() ? 0 : latest.current.restAt);
    let isHeld = false;
    const follow = (_: unknown, { dy }: PanResponderGestureState) =>
      offset.setValue(Math.max(startOf() + dy, 0));
    const letGo = (_: unknown, { dy, vy }: PanResponderGestureState) => {
      const options = latest.current;
      const place = startOf() + dy;
      const isThrownDown = place > options.closesBelow() || vy > FLING_VELOCITY;
      if (isThrownDown && options.close()) return;
      if (isThrownDown) glideTo(startOf());
      else glideTo(dy < 0 || place < options.restAt / 2 ? 0 : options.restAt);
    };
    const hold = (isNow: boolean) => () => {
      isHeld = isNow;
    };
    const moves = {
      onPanResponderGrant: hold(true),
      onPanResponderMove: follow,
      onPanResponderRelease: letGo,
      onPanResponderEnd: hold(false),
      // The system has taken the touch, as for its own edges.
      onPanResponderTerminate: () => {
        isHeld = false;
        glideTo(startOf());
      },
    };
    return {
      open: () => glideTo(0),
      ownsSwipe: () => isHeld || !isOpen.peek(),
      handle: PanResponder.create({ onStartShouldSetPanResponder: () => true, ...moves }),
      /** Until the sheet is open, its content moves it instead of scrolling. */
      content: PanResponder.create({
        onMoveShouldSetPanResponderCapture: (_, { dx, dy }) =>
          !isOpen.peek() && Math.abs(dy) > 6 && Math.abs(dy) > Math.abs(dx),
        ...moves,
      }),
    };
  }, [isOpen, offset]);

  return { offset, isOpen, ...drag };
}
