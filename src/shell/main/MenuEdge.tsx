import { useMemo } from 'react';
import { Animated, PanResponder, StyleSheet, View } from 'react-native';
import type { ShellStore } from '@/services/shell/ShellStore';
import { useScreenSize } from '@/ui/layout/screenSize';
import { easeOutExpo, nativeDriver } from '@/ui/motion/motion';

const SLIDE_MS = 250;
/** So near to the edge a finger has to begin. */
const EDGE = 16;

/** How far the own menu has come in, and whether a finger decides that. */
export class MenuPull {
  readonly entry = new Animated.Value(0);
  isHeld = false;

  /** Slides the menu in or out. `done` isn't called if a finger takes the menu again on the way. */
  slideTo(toValue: 0 | 1, done?: () => void): void {
    const motion = { toValue, duration: SLIDE_MS, easing: easeOutExpo };
    Animated.timing(this.entry, { ...motion, useNativeDriver: nativeDriver }).start(
      ({ finished }) => finished && done?.(),
    );
  }
}

export const menuWidth = (screenWidth: number): number => Math.min(304, screenWidth * 0.85);

/** A finger that comes in over the left edge pulls the own menu along. */
export function MenuEdge({ store, pull }: { store: ShellStore; pull: MenuPull }) {
  const width = menuWidth(useScreenSize().width);
  const { panHandlers } = useMemo(() => {
    const letGo = (opens: boolean) => {
      pull.isHeld = false;
      if (opens) pull.slideTo(1);
      else pull.slideTo(0, () => store.profileMenuOpen.set(false));
    };
    return PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy }) => dx > 8 && dx > Math.abs(dy),
      onPanResponderGrant: () => {
        pull.isHeld = true;
        store.profileMenuOpen.set(true);
      },
      onPanResponderMove: (_, { dx }) => pull.entry.setValue(Math.min(1, Math.max(0, dx / width))),
      onPanResponderRelease: (_, { dx, vx }) => letGo(dx > width * 0.35 || vx > 0.4),
      onPanResponderTerminate: () => letGo(false),
    });
  }, [store, pull, width]);
  return <View {...panHandlers} style={styles.edge} />;
}

const styles = StyleSheet.create({
  // Below the bar of the home tab, whose button opens the menu with a tap.
  // A browser would take the finger for its own scrolling.
  edge: {
    position: 'absolute',
    left: 0,
    top: 120,
    bottom: 120,
    width: EDGE,
    touchAction: 'none',
  } as object,
});
