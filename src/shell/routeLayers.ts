import { Animated } from 'react-native';
import { Ref } from '@/core/ref';
import { AppPageRoute, type AppRoute } from '@/routes/AppRoute';
import { type RouteNavigator, rootNavigator } from '@/routes/RouteNavigator';
import { nativeDriver } from '@/ui/motion/motion';
import type { Progress } from '@/ui/motion/routeMotion';
import { curveOf } from './transitions';

/** A route as it is drawn, which it still is for a while after it was closed. */
export class RouteLayer {
  readonly progress: Progress;
  isMoving = false;
  isLeaving = false;
  private readonly value: Animated.Value;

  constructor(
    readonly route: AppRoute,
    isThere: boolean,
  ) {
    route.hasArrived ||= isThere;
    this.value = new Animated.Value(isThere ? 1 : 0);
    this.progress = this.value.interpolate({ inputRange: [0, 1], outputRange: [0, 1] });
  }

  /**
   * Whether pages below can be left undrawn: not while this one moves or is see-through, nor under
   * an enlarged picture. There they come back while fingers still pinch, which leaves no time to
   * lay them out.
   */
  get hidesBelow(): boolean {
    const { route } = this;
    if (route.seeThrough || this.isMoving || this.isLeaving) return false;
    return !(route instanceof AppPageRoute && route.transition === 'flight');
  }

  move(toValue: 0 | 1, onEnd: () => void): void {
    // Ends the motion before, if there is one still.
    Animated.timing(this.value, {
      toValue,
      duration: this.route.duration,
      easing: curveOf(this.route),
      useNativeDriver: nativeDriver,
    }).start(() => {
      this.isMoving = false;
      this.route.hasArrived = true;
      onEnd();
    });
    this.isMoving = true;
  }
}

/** Follows the list of open routes, and lets what comes and goes on top take its time. */
export class RouteLayers {
  /** From the lowest to the top one. */
  readonly layers: Ref<readonly RouteLayer[]>;

  constructor(private readonly navigator: RouteNavigator = rootNavigator) {
    this.layers = new Ref(navigator.peek().map((route) => new RouteLayer(route, true)));
  }

  follow(): () => void {
    this.align();
    return this.navigator.addListener(this.align);
  }

  private readonly align = (): void => {
    const open = this.navigator.peek();
    const before = this.layers.peek();
    const isDrawn = (route: AppRoute) => before.some((layer) => layer.route === route);
    const added = open
      .filter((route) => !isDrawn(route))
      .map((route) => new RouteLayer(route, route !== open.at(-1) || route.duration === 0));

    const top = before.findLast((layer) => !layer.isLeaving);
    const closed = top && !open.includes(top.route) ? top : null;
    // The pages that a new route replaces stay below it until it has arrived.
    const mover = added.at(-1) ?? closed;
    if (mover && mover.route.duration > 0) {
      if (closed) closed.isLeaving = true;
      mover.move(mover === closed ? 0 : 1, () => this.forget(closed));
    }
    const kept = this.layers
      .peek()
      .filter((layer) => layer.isLeaving || open.includes(layer.route));
    if (closed || added.length > 0 || kept.length < before.length) {
      this.layers.set([...kept, ...added]);
    }
  };

  private forget(closed: RouteLayer | null): void {
    this.layers.set(this.layers.peek().filter((layer) => layer !== closed));
  }
}
