import { useMemo } from 'react';
import { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Grip, GripListener } from '@/ui/touch/grip';

interface Size {
  width: number;
  height: number;
}

const MOST = 4;
/** How far two fingers come together before they close a picture that isn't enlarged. */
const CLOSE_SCALE = 0.9;
const RESET = { duration: 300, easing: Easing.bezierFn(0.4, 0, 0.2, 1) };

interface ZoomOptions {
  picture: Size;
  screen: Size;
  onEnlarge: () => void;
  close: () => void;
}

/** Lets fingers enlarge and move a picture in the middle of the screen, and pinch it shut. */
export function useZoom({ picture, screen, onEnlarge, close }: ZoomOptions) {
  const zoom = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  /**
   * Whether the fingers that are down have enlarged the picture, and whether it was at its own size
   * before.
   */
  const hasZoomed = useSharedValue(false);
  const wasWhole = useSharedValue(true);

  const listener = useMemo((): GripListener => {
    const place = (nextZoom: number, nextX: number, nextY: number) => {
      'worklet';
      const roomX = Math.max(0, (picture.width * nextZoom - screen.width) / 2);
      const roomY = Math.max(0, (picture.height * nextZoom - screen.height) / 2);
      zoom.value = nextZoom;
      x.value = Math.min(roomX, Math.max(-roomX, nextX));
      y.value = Math.min(roomY, Math.max(-roomY, nextY));
    };
    const enlarge = (now: Grip, before: Grip) => {
      'worklet';
      const next = Math.min(MOST, Math.max(1, (zoom.value * now.scale) / before.scale));
      const grown = next / zoom.value;
      const middle = { x: screen.width / 2, y: screen.height / 2 };
      // The point between the fingers stays between them.
      place(
        next,
        now.x - middle.x - (before.x - middle.x - x.value) * grown,
        now.y - middle.y - (before.y - middle.y - y.value) * grown,
      );
    };
    return {
      onMove: (now, before) => {
        'worklet';
        if (now.fingers === 1) {
          place(zoom.value, x.value + now.x - before.x, y.value + now.y - before.y);
          return;
        }
        enlarge(now, before);
        if (zoom.value > 1) {
          if (!hasZoomed.value) scheduleOnRN(onEnlarge);
          hasZoomed.value = true;
        } else if (
          now.fingers > 0 &&
          wasWhole.value &&
          (hasZoomed.value || now.scale <= CLOSE_SCALE)
        ) {
          wasWhole.value = false;
          scheduleOnRN(close);
        }
      },
      onRelease: () => {
        'worklet';
        wasWhole.value = zoom.value <= 1;
        hasZoomed.value = false;
      },
    };
  }, [picture.width, picture.height, screen, onEnlarge, close, zoom, x, y, hasZoomed, wasWhole]);

  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: x.value }, { translateY: y.value }, { scale: zoom.value }],
  }));
  const reset = () => {
    for (const part of [x, y]) part.value = withTiming(0, RESET);
    zoom.value = withTiming(1, RESET);
    wasWhole.value = true;
  };
  return { listener, style, reset };
}
