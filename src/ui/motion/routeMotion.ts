import { createContext, use } from 'react';
import type { Animated } from 'react-native';

/** How far a route has come into view. */
export type Progress = Animated.AnimatedInterpolation<number>;

export interface RouteMotion {
  /** 0 while the route is away, 1 when it has arrived. */
  entering: Progress;
  /** The same for the page that opens above it. */
  covering: Progress | undefined;
  isMoving: boolean;
  width: number;
  height: number;
}

/** Filled by what draws the stack, for each route that it draws. */
export const RouteMotionContext = createContext<RouteMotion | null>(null);

export function useRouteMotion(): RouteMotion {
  const motion = use(RouteMotionContext);
  if (!motion) throw new Error('Only a route of the stack moves.');
  return motion;
}
