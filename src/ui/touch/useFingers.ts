import { useMemo } from 'react';
import {
  type GestureTouchEvent,
  type ManualGesture,
  useManualGesture,
} from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import type { Grip, GripListener } from './grip';

/**
 * Follows one or two fingers over a view, on phones beside React's thread: what listens are worklets,
 * and stay the same functions.
 */
export function useFingers({ onGrab, onMove, onRelease }: GripListener): ManualGesture {
  const grip = useSharedValue<Grip | null>(null);
  const firstSpread = useSharedValue(1);
  const config = useMemo(() => {
    const take = (touches: Touches) => {
      'worklet';
      firstSpread.value = spreadOf(touches);
      grip.value = gripOf(touches, firstSpread.value);
    };
    const leave = (event: GestureTouchEvent) => {
      'worklet';
      if (grip.value === null) return;
      const lifted = event.changedTouches.map(({ id }) => id);
      const left = event.allTouches.filter(({ id }) => !lifted.includes(id));
      if (left.length > 0) return take(left);
      grip.value = null;
      onRelease();
    };
    return {
      onTouchesDown: (event: GestureTouchEvent) => {
        'worklet';
        if (grip.value === null) onGrab?.();
        take(event.allTouches);
      },
      onTouchesMove: (event: GestureTouchEvent) => {
        'worklet';
        const before = grip.value;
        if (before === null) return;
        const now = gripOf(event.allTouches, firstSpread.value);
        grip.value = now;
        if (now.fingers === before.fingers) onMove(now, before);
      },
      onTouchesUp: leave,
      onTouchesCancel: leave,
    };
  }, [grip, firstSpread, onGrab, onMove, onRelease]);
  return useManualGesture(config);
}

type Touches = GestureTouchEvent['allTouches'];

function spreadOf([a, b]: Touches): number {
  'worklet';
  return a && b ? Math.max(Math.hypot(a.x - b.x, a.y - b.y), 1) : 1;
}

function gripOf(touches: Touches, firstSpread: number): Grip {
  'worklet';
  const [a = { x: 0, y: 0 }, b = a] = touches;
  return {
    fingers: Math.min(touches.length, 2),
    x: (a.x + b.x) / 2,
    y: (a.y + b.y) / 2,
    scale: spreadOf(touches) / firstSpread,
  };
}
