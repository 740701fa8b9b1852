import { type ReactNode, useMemo, useRef } from 'react';
import { Animated, PanResponder, StyleSheet, View } from 'react-native';
import { Ref } from '@/core/ref';
import type { ShellStore } from '@/services/shell/ShellStore';
import { screenLeft, useScreenSize } from '@/ui/layout/screenSize';
import { easeOutExpo, nativeDriver } from '@/ui/motion/motion';
import { PulledEdgeContext } from '@/ui/pager/pulledEdge';
import { type Swipe, useOwnSwipes } from '@/ui/touch/useOwnSwipes';
import type { ViewElement } from '@/ui/visibility/watchInWindow';

const SLIDE_MS = 250;
/** So near to the edge a finger has to begin. */
const PULLED_EDGE = 16;

/** How far the own menu has come in, and whether a finger decides that. */
export class MenuPull {
  readonly entry = new Animated.Value(0);
  readonly isHeld = new Ref(false);

  /** Slides the menu in or out. `done` isn't called if a finger takes the menu again on the way. */
  slideTo(toValue: 0 | 1, done?: () => void): void {
    const motion = { toValue, duration: SLIDE_MS, easing: easeOutExpo };
    Animated.timing(this.entry, { ...motion, useNativeDriver: nativeDriver }).start(
      ({ finished }) => finished && done?.(),
    );
  }
}

export const menuWidth = (screenWidth: number): number => Math.min(304, screenWidth * 0.85);

/** Whether a finger comes in over the left edge. */
const comesIn = ({ startX, dx, dy }: Swipe) =>
  startX < screenLeft() + PULLED_EDGE && dx > 0 && dx > Math.abs(dy);

interface MenuEdgeProps {
  store: ShellStore;
  pull: MenuPull;
  children: ReactNode;
}

/**
 * A finger that comes in over the left edge pulls the own menu along. Whatever else begins there is
 * for what lies inside: it scrolls and can be tapped up to the edge.
 */
export function MenuEdge({ store, pull, children }: MenuEdgeProps) {
  const width = menuWidth(useScreenSize().width);
  const box = useRef<ViewElement>(null);
  // A browser that isn't held off from the first move on may go back instead.
  useOwnSwipes(box, (swipe) => pull.isHeld.peek() || comesIn(swipe), { scrollersFirst: false });
  const { panHandlers } = useMemo(() => {
    const letGo = (opens: boolean) => {
      store.profileMenuOpen.set(opens);
      pull.isHeld.set(false);
      if (opens) pull.slideTo(1);
    };
    return PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy, moveX }) =>
        dx > 8 && comesIn({ startX: moveX - dx, dx, dy }),
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        pull.isHeld.set(true);
        store.profileMenuOpen.set(true);
      },
      onPanResponderMove: (_, { dx }) => pull.entry.setValue(Math.min(1, Math.max(0, dx / width))),
      onPanResponderRelease: (_, { dx, vx }) => letGo(dx > width * 0.35 || vx > 0.4),
      onPanResponderTerminate: () => letGo(false),
    });
  }, [store, pull, width]);
  return (
    <View ref={box} {...panHandlers} style={styles.fill}>
      <PulledEdgeContext value={PULLED_EDGE}>{children}</PulledEdgeContext>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
