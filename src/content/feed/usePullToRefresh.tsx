/*
 * Lets a pull on the pager start a reload and draws the disc that shows it. One shared value,
 * pull, links the parts: the pager writes the finger's distance to it, the hook animates it to its
 * resting place or back to 0, and the indicator derives position, size and opacity from it.
 */
import { type ReactNode, useCallback, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import {
  REFRESH_DISC_SIZE,
  REFRESH_REACH,
  REFRESH_REST,
  RefreshDisc,
} from '@/ui/lists/RefreshDisc';
import { spokenAs } from '@/ui/text/spokenAs';

/** It comes out from under the bar that lies over every feed. */
const BAR = 40;

interface PullToRefresh {
  refresh: () => void;
  isRefreshing: boolean;
  /** How far the finger has pulled, for the pager to set. */
  pull: SharedValue<number>;
  onPullEnd: (distance: number) => void;
  indicator: ReactNode;
}

/** Pulling down the first page reads everything anew. */
export function usePullToRefresh(read: () => Promise<void>): PullToRefresh {
  const [isRefreshing, setRefreshing] = useState(false);
  const pull = useSharedValue(0);
  // refresh reads these through a ref, so it keeps its identity although callers may pass a new
  // read on every render.
  const latest = useRef({ read, isRefreshing });
  latest.current = { read, isRefreshing };

  const refresh = useCallback(() => {
    if (latest.current.isRefreshing) return;
    setRefreshing(true);
    // The disc moves half as far as pull says, so twice REFRESH_REST brings it to rest at
    // REFRESH_REST.
    pull.value = withTiming(REFRESH_REST * 2, { duration: 200 });
    // finally also runs when the reload fails, so the disc leaves and another pull can start.
    void latest.current.read().finally(() => {
      setRefreshing(false);
      pull.value = withTiming(0, { duration: 200 });
    });
  }, [pull]);
  const onPullEnd = (distance: number) => {
    if (distance / 2 >= REFRESH_REST) refresh();
    else pull.value = withTiming(0, { duration: 200 });
  };

  const indicator = <PullIndicator pull={pull} isBusy={isRefreshing} />;
  return { refresh, isRefreshing, pull, onPullEnd, indicator };
}

function PullIndicator({ pull, isBusy }: { pull: SharedValue<number>; isBusy: boolean }) {
  const { top } = useSafeAreaInsets();
  const [isOut, setOut] = useState(false);
  // This runs on the UI thread, so React state is set through scheduleOnRN, and just when the disc
  // appears or leaves, not on every frame. The first run has no earlier value, which counts as
  // hidden.
  useAnimatedReaction(
    () => pull.value > 0,
    (out, wasOut) => {
      if (out !== (wasOut ?? false)) scheduleOnRN(setOut, out);
    },
  );
  const moved = useAnimatedStyle(() => {
    // The disc follows no further than REFRESH_REACH, and its opacity and scale stop at 1.
    const reached = Math.min(pull.value / 2, REFRESH_REACH);
    const part = Math.min(reached / REFRESH_REST, 1);
    return { opacity: part, transform: [{ translateY: reached }, { scale: part }] };
  });
  return (
    <Animated.View
      {...spokenAs('progressbar', 'Refreshing')}
      aria-hidden={!isBusy}
      style={[styles.indicator, { top: top + BAR - REFRESH_DISC_SIZE }, moved]}
    >
      {isOut && <RefreshDisc />}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  indicator: {
    position: 'absolute',
    left: '50%',
    marginLeft: -REFRESH_DISC_SIZE / 2,
    pointerEvents: 'none',
  },
});
