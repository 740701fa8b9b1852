/*
 * Draws the picture at the top of a folding page in two nested animated views, both driven by how
 * far the page has scrolled. The outer one answers a pull beyond the top, the inner one ordinary
 * scrolling, so at most one of them moves at a time.
 */
import type { ReactNode, RefObject } from 'react';
import { type LayoutChangeEvent, StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { clipped } from '@/ui/layout/clipped';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { Fold } from './fold';

/** How much slower than the page the picture leaves. */
const LAG = 0.4;

interface FoldingPictureProps {
  box: RefObject<ViewElement | null>;
  onLayout?: (event: LayoutChangeEvent) => void;
  height: number;
  fold: Fold;
  children: ReactNode;
}

/** Lags behind what scrolls over it, and grows where a page can be pulled down beyond its top. */
export function FoldingPicture({ box, onLayout, height, fold, children }: FoldingPictureProps) {
  const { scrolled } = fold;
  // A pull of 50 on a height of 200 moves the frame up by 50 and scales it by 1.25, so its bottom
  // edge stays put. Height 0 keeps scale 1 instead of dividing by zero.
  const pulled = useAnimatedStyle(() => {
    const beyond = Math.min(scrolled.value, 0);
    const scale = height > 0 ? (height - beyond) / height : 1;
    return { transform: [{ translateY: beyond }, { scale }] };
  }, [scrolled, height]);
  // Scrolled by 100, the content moves 40 back down inside its frame.
  const lagging = useAnimatedStyle(() => {
    const gone = Math.min(Math.max(scrolled.value, 0), height);
    return { transform: [{ translateY: gone * LAG }] };
  }, [scrolled, height]);
  return (
    <Animated.View ref={box as never} onLayout={onLayout} style={[styles.frame, pulled]}>
      <Animated.View style={lagging}>{children}</Animated.View>
    </Animated.View>
  );
}

/**
 * Growth must start at the top edge for the upward shift to match it.
 */
const styles = StyleSheet.create({ frame: { overflow: clipped, transformOrigin: 'top' } });
