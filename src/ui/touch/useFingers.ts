import { useMemo } from 'react';
import {
  type GestureTouchEvent,
  type ManualGesture,
  useManualGesture,
} from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';

/** How fingers hold what they move. */
export interface Grip {
  fingers: number;
  /** The middle between them. */
  x: number;
  y: number;
  /** How far they are apart, in parts of when the last one came. */
  scale: number;
}

/** All are worklets, and stay the same functions. */
export interface FingerListener {
  onGrab?: () => void;
  /** The same fingers have moved. */
  onMove: (now: Grip, before: Grip) => void;
  /** The last finger has left. */
  onRelease: () => void;
}

/** Follows one or two fingers over a view, on phones without React's thread. */
export function useFingers({ onGrab, onMove, onRelease }: FingerListener): ManualGesture {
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
