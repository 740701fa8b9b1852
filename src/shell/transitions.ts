import type { StackCardInterpolationProps } from '@react-navigation/stack';
import { Animated, Easing, Platform } from 'react-native';
import type { AppPageRoute } from '@/routes/AppRoute';
import type { Transition } from '@/routes/defineRoute';

type Progress = Animated.AnimatedInterpolation<number>;
type AnimatedStyle = Animated.WithAnimatedValue<object>;

interface Motion {
  /** 0 while the page is away, 1 when it has arrived. */
  entering: Progress;
  /** The same for the page that opens above it. */
  covering: Progress | undefined;
  width: number;
  height: number;
}

interface Drawing {
  page: AnimatedStyle;
  /** A frame around the page that clips it. */
  clip?: AnimatedStyle;
}

const follow = (progress: Progress, from: number, to: number) =>
  progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });

const slide = (axis: 'translateX' | 'translateY', from: (motion: Motion) => number) => {
  return (motion: Motion): Drawing => ({
    page: { transform: [{ [axis]: follow(motion.entering, from(motion), 0) }] },
  });
};

/** Slides in from one side while it fades in, and out to the other when a page covers it. */
const slideWithFade = (side: 1 | -1) => {
  return ({ entering, covering, width }: Motion): Drawing => {
    const transform = [{ translateX: follow(entering, side * width, 0) }];
    if (covering) transform.push({ translateX: follow(covering, 0, -side * width) });
    return { page: { opacity: entering, transform } };
  };
};

const SLOWEST_GROWTH = 0.001;
const eased = Easing.bezier(0.25, 0.46, 0.45, 0.94);
const CURVE_STEPS = Array.from({ length: 11 }, (_, i) => i / 10);

/** Uncovers the page from its middle: the frame grows, the page inside it keeps its height. */
function grow({ entering }: Motion): Drawing {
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
function zoomThrough({ entering, covering }: Motion): Drawing {
  const opacity = entering.interpolate({ inputRange: [0, 0.4, 1], outputRange: [0, 1, 1] });
  const transform = [{ scale: follow(entering, 0.88, 1) }];
  if (covering) transform.push({ scale: follow(covering, 1, 1.05) });
  return { page: { opacity, transform } };
}

function slideOverParallax({ entering, covering, width }: Motion): Drawing {
  const transform = [{ translateX: follow(entering, width, 0) }];
  if (covering) transform.push({ translateX: follow(covering, 0, -0.3 * width) });
  return { page: { transform } };
}

const drawings: Record<Transition, (motion: Motion) => Drawing> = {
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
  topLevel: zoomThrough,
  native: Platform.OS === 'ios' ? slideOverParallax : zoomThrough,
};

export function drawTransition(
  route: AppPageRoute,
  { current, next, layouts }: StackCardInterpolationProps,
): Drawing {
  return drawings[route.transition]({
    entering: current.progress,
    covering: next?.progress,
    ...layouts.screen,
  });
}

export function pageCurve(transition: Transition): (at: number) => number {
  return transition === 'native' ? Easing.linear : eased;
}
