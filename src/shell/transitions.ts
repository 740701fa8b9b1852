import { Animated, Easing, Platform } from 'react-native';
import { AppPageRoute, type AppRoute } from '@/routes/AppRoute';
import type { Transition } from '@/routes/defineRoute';
import type { Progress, RouteMotion } from '@/ui/motion/routeMotion';

type AnimatedStyle = Animated.WithAnimatedValue<object>;

interface Drawing {
  page: AnimatedStyle;
  /** A frame around the page that clips it. */
  clip?: AnimatedStyle;
}

const follow = (progress: Progress, from: number, to: number) =>
  progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });

const slide = (axis: 'translateX' | 'translateY', from: (motion: RouteMotion) => number) => {
  return (motion: RouteMotion): Drawing => ({
    page: { transform: [{ [axis]: follow(motion.entering, from(motion), 0) }] },
  });
};

/** Slides in from one side while it fades in, and out to the other when a page covers it. */
const slideWithFade = (side: 1 | -1) => {
  return ({ entering, covering, width }: RouteMotion): Drawing => {
    const transform = [{ translateX: follow(entering, side * width, 0) }];
    if (covering) transform.push({ translateX: follow(covering, 0, -side * width) });
    return { page: { opacity: entering, transform } };
  };
};

const SLOWEST_GROWTH = 0.001;
const eased = Easing.bezier(0.25, 0.46, 0.45, 0.94);
const flying = Easing.bezier(0.4, 0, 0.2, 1);
const CURVE_STEPS = Array.from({ length: 11 }, (_, i) => i / 10);

/** Uncovers the page from its middle: the frame grows, the page inside it keeps its height. */
function grow({ entering }: RouteMotion): Drawing {
  const height = entering.interpolate({
    inputRange: CURVE_STEPS,
    outputRange: CURVE_STEPS.map((at) => Math.max(eased(at), SLOWEST_GROWTH)),
  });
  return {
    clip: { overflow: 'hidden', transform: [{ scaleY: height }] },
    page: { transform: [{ scaleY: Animated.divide(1, height) }] },
  };
}

/** The new page comes closer while the old one moves past the eye. */
function zoomThrough({ entering, covering }: RouteMotion): Drawing {
  const opacity = entering.interpolate({ inputRange: [0, 0.4, 1], outputRange: [0, 1, 1] });
  const transform = [{ scale: follow(entering, 0.88, 1) }];
  if (covering) transform.push({ scale: follow(covering, 1, 1.05) });
  return { page: { opacity, transform } };
}

function slideOverParallax({ entering, covering, width }: RouteMotion): Drawing {
  const transform = [{ translateX: follow(entering, width, 0) }];
  if (covering) transform.push({ translateX: follow(covering, 0, -0.3 * width) });
  return { page: { transform } };
}

/** On iOS a page follows the finger that swipes it back. */
const systems = Platform.OS === 'ios' ? slideOverParallax : zoomThrough;

const drawings: Record<Transition, (motion: RouteMotion) => Drawing> = {
  noTransition: () => ({ page: {} }),
  leftToRight: slide('translateX', ({ width }) => -width),
  rightToLeft: slide('translateX', ({ width }) => width),
  downToUp: slide('translateY', ({ height }) => height),
  upToDown: slide('translateY', ({ height }) => -height),
  leftToRightWithFade: slideWithFade(-1),
  rightToLeftWithFade: slideWithFade(1),
  fadeIn: ({ entering }) => ({ page: { opacity: entering } }),
  zoom: ({ entering }) => ({ page: { transform: [{ scale: entering }] } }),
  size: grow,
  cupertino: slideOverParallax,
  fade: ({ entering, height }) => ({
    page: { opacity: entering, transform: [{ translateY: follow(entering, 0.25 * height, 0) }] },
  }),
  // A viewer that flies in draws the page below by itself.
  flight: () => ({ page: {} }),
  topLevel: systems,
  native: systems,
};

export function drawTransition(
  route: AppPageRoute,
  motion: RouteMotion,
  isStill: boolean,
): Drawing {
  const moves = route.transition !== 'noTransition';
  return drawings[isStill && moves ? 'fadeIn' : route.transition](motion);
}

/** How a route comes in and leaves. */
export function curveOf(route: AppRoute): (at: number) => number {
  const transition = route instanceof AppPageRoute ? route.transition : 'topLevel';
  if (transition === 'flight') return flying;
  return transition === 'native' ? Easing.linear : eased;
}
