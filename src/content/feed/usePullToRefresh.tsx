import { type ReactNode, useCallback, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { floatingShadows } from '@/ui/theme/shadows';

const SIZE = 40;
/** Where the indicator rests while it is busy; pulling it that far starts it. */
const REST = 56;
const REACH = 96;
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
  const latest = useRef({ read, isRefreshing });
  latest.current = { read, isRefreshing };

  const refresh = useCallback(() => {
    if (latest.current.isRefreshing) return;
    setRefreshing(true);
    pull.value = withTiming(REST * 2, { duration: 200 });
    void latest.current.read().finally(() => {
      setRefreshing(false);
      pull.value = withTiming(0, { duration: 200 });
    });
  }, [pull]);
  const onPullEnd = (distance: number) => {
    if (distance / 2 >= REST) refresh();
    else pull.value = withTiming(0, { duration: 200 });
  };

  const indicator = <PullIndicator pull={pull} isBusy={isRefreshing} />;
  return { refresh, isRefreshing, pull, onPullEnd, indicator };
}

function PullIndicator({ pull, isBusy }: { pull: SharedValue<number>; isBusy: boolean }) {
  const { surface, accent } = usePalette();
  const { top } = useSafeAreaInsets();
  const moved = useAnimatedStyle(() => {
    const reached = Math.min(pull.value / 2, REACH);
    const part = Math.min(reached / REST, 1);
    return { opacity: part, transform: [{ translateY: reached }, { scale: part }] };
  });
  return (
    <Animated.View
      role="progressbar"
      aria-label="Refreshing"
      aria-hidden={!isBusy}
      style={[styles.indicator, { top: top + BAR - SIZE, backgroundColor: surface }, moved]}
    >
      <CircleProgress color={accent} size={20} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  indicator: {
    position: 'absolute',
    left: '50%',
    marginLeft: -SIZE / 2,
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: floatingShadows,
    pointerEvents: 'none',
  },
});
