/*
 * Holds the zoom and the corner of a picture in shared values and changes them from touch
 * callbacks, so movement needs no render. On release the corner glides to the nearest place where
 * the picture covers the frame. React hears only of the start and the end of a movement, through
 * `isMoving`.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { GripListener } from '@/ui/touch/grip';
import { useFingers } from '@/ui/touch/useFingers';
import { boundedZoom, type CropPlace, type CropSizes, filledFrame } from './cropGeometry';

const GLIDE = { duration: 500, easing: Easing.bezierFn(0.35, 0.91, 0.33, 0.97) };
/** How long after the fingers have left the picture counts as standing still. */
const SETTLED_MS = 1000;

/** Lets fingers move and enlarge a picture behind its frame; let go, it glides back to fill that. */
export function useCropMotion(sizes: CropSizes, start: CropPlace, mostZoom: number) {
  const zoom = useSharedValue(start.zoom);
  const x = useSharedValue(start.x);
  const y = useSharedValue(start.y);
  const { isMoving, grabbed, released } = useSettling();

  const listener = useMemo(
    (): GripListener => ({
      onGrab: () => {
        'worklet';
        // The callbacks are worklets, so React state is reached by scheduling a call on its
        // thread.
        scheduleOnRN(grabbed);
      },
      onMove: (now, before) => {
        'worklet';
        // One finger only moves and several only enlarge. The change in scale is added, not
        // multiplied: zoom 1.2 with a scale going from 1 to 1.1 becomes 1.3, held between 1 and
        // `mostZoom`.
        if (now.fingers === 1) {
          x.value += now.x - before.x;
          y.value += now.y - before.y;
        } else {
          zoom.value = boundedZoom(zoom.value + now.scale - before.scale, mostZoom);
        }
      },
      onRelease: () => {
        'worklet';
        // Only the corner is animated, since the zoom was bounded on every move.
        const rest = filledFrame(sizes, { zoom: zoom.value, x: x.value, y: y.value });
        x.value = withTiming(rest.x, GLIDE);
        y.value = withTiming(rest.y, GLIDE);
        scheduleOnRN(released);
      },
    }),
    [sizes, mostZoom, zoom, x, y, grabbed, released],
  );
  const gesture = useFingers(listener);
  // Moving comes before scaling, so `x` and `y` stay distances on screen and aren't multiplied by
  // the zoom.
  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: x.value }, { translateY: y.value }, { scale: zoom.value }],
  }));

  return {
    gesture,
    listener,
    style,
    isMoving,
    place: (): CropPlace => ({ zoom: zoom.value, x: x.value, y: y.value }),
  };
}

function useSettling() {
  const [isMoving, setMoving] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // A timer still running at unmount is dropped.
  useEffect(() => () => clearTimeout(timer.current), []);
  // State keeps the two functions identical across renders; otherwise the listener's memo would be
  // rebuilt each time.
  const [{ grabbed, released }] = useState(() => ({
    grabbed() {
      clearTimeout(timer.current);
      setMoving(true);
    },
    released() {
      clearTimeout(timer.current);
      // The wait of 1000 ms outlasts the glide of 500 ms, so `place` gives the final corner once
      // `isMoving` is false. Another grab in the meantime cancels the timer.
      timer.current = setTimeout(() => setMoving(false), SETTLED_MS);
    },
  }));
  return { isMoving, grabbed, released };
}
