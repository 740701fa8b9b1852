import { useMemo } from 'react';
import type { Rect } from '@/ui/layout/screenRectOf';
import { useReducedMotion } from '@/ui/motion/motion';
import { useRouteMotion } from '@/ui/motion/routeMotion';
import type { Stage } from './useStage';

/**
 * Flies a picture from its place on a page to the middle of its stage, and back when the viewer
 * closes. A picture without a place fades.
 */
export function useFlight(from: Rect | null, width: number, stage: Stage) {
  const { entering } = useRouteMotion();
  const isCalm = useReducedMotion();
  return useMemo(() => {
    if (!from || isCalm) return { opacity: entering };
    const follow = (start: number, end: number) =>
      entering.interpolate({ inputRange: [0, 1], outputRange: [start, end] });
    return {
      transform: [
        { translateX: follow((from.left + from.right - stage.width) / 2 - stage.left, 0) },
        { translateY: follow((from.top + from.bottom - stage.height) / 2 - stage.top, 0) },
        { scale: follow((from.right - from.left) / width, 1) },
      ],
    };
  }, [entering, isCalm, from, width, stage]);
}
