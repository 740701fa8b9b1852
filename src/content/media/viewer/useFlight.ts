import { useMemo } from 'react';
import type { Rect } from '@/ui/layout/screenRectOf';
import { useReducedMotion } from '@/ui/motion/motion';
import { useRouteMotion } from '@/ui/motion/routeMotion';

interface Size {
  width: number;
  height: number;
}

/**
 * What brings a picture from its place on a page to the middle of the screen, and back when the
 * viewer closes. A picture without a place fades.
 */
export function useFlight(from: Rect | null, picture: Size, screen: Size) {
  const { entering } = useRouteMotion();
  const isCalm = useReducedMotion();
  return useMemo(() => {
    if (!from || isCalm) return { opacity: entering };
    const follow = (start: number, end: number) =>
      entering.interpolate({ inputRange: [0, 1], outputRange: [start, end] });
    return {
      transform: [
        { translateX: follow((from.left + from.right - screen.width) / 2, 0) },
        { translateY: follow((from.top + from.bottom - screen.height) / 2, 0) },
        { scale: follow((from.right - from.left) / picture.width, 1) },
      ],
    };
  }, [entering, isCalm, from, picture.width, screen]);
}
