import { type ComponentRef, type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { Animated, type RefreshControlProps, StyleSheet, View } from 'react-native';
import { easeOutExpo } from '@/ui/motion/motion';
import { SURE } from '@/ui/touch/scrollsInside';
import { REFRESH_DISC_SIZE, REFRESH_REACH, REFRESH_REST, RefreshDisc } from './RefreshDisc';

/** Browsers have no pull to refresh for a part of a page: this one follows the finger itself. */
export function PullToRefresh({
  refreshing,
  onRefresh,
  enabled = true,
  progressViewOffset = 0,
  style,
  children,
}: RefreshControlProps & { children?: ReactNode }) {
  const box = useRef<ComponentRef<typeof View>>(null);
  const pull = useRef(new Animated.Value(0)).current;
  const latest = useRef({ canPull: false, onRefresh });
  latest.current = { canPull: enabled && !refreshing, onRefresh };

  const [isOut, setOut] = useState(false);
  const glideTo = useCallback(
    (toValue: number) =>
      Animated.timing(pull, {
        toValue,
        duration: 250,
        easing: easeOutExpo,
        useNativeDriver: false,
      }).start(({ finished }) => finished && setOut(toValue > 0)),
    [pull],
  );
  useEffect(() => {
    if (refreshing) setOut(true);
    glideTo(refreshing ? REFRESH_REST : 0);
  }, [glideTo, refreshing]);

  useEffect(() => {
    const element = box.current as unknown as HTMLElement;
    return followPull(element, {
      canPull: () => latest.current.canPull,
      onPull: (distance) => {
        setOut(true);
        pull.setValue(Math.min(distance / 2, REFRESH_REACH));
      },
      onRelease: (distance) => {
        if (distance / 2 < REFRESH_REST) return glideTo(0);
        latest.current.onRefresh?.();
        // If the refresh didn't start, nothing else would send the disc back.
        requestAnimationFrame(() => latest.current.canPull && glideTo(0));
      },
    });
  }, [pull, glideTo]);

  const shown = pull.interpolate({
    inputRange: [0, REFRESH_REST],
    outputRange: [0, 1],
    extrapolate: 'clamp',
  });
  return (
    <View ref={box} style={[style, styles.box]}>
      {children}
      {isOut && (
        <Animated.View
          role="progressbar"
          aria-label="Refreshing"
          style={[
            styles.indicator,
            { top: progressViewOffset - REFRESH_DISC_SIZE },
            { opacity: shown, transform: [{ translateY: pull }, { scale: shown }] },
          ]}
        >
          <RefreshDisc />
        </Animated.View>
      )}
    </View>
  );
}

interface PullHandlers {
  canPull: () => boolean;
  onPull: (distance: number) => void;
  onRelease: (distance: number) => void;
}

/** Hears a finger that drags down a scroller which is at its top. */
function followPull(element: HTMLElement, { canPull, onPull, onRelease }: PullHandlers) {
  const scroller = element.firstElementChild as HTMLElement;
  // Else the browser would reload the page, or move it.
  scroller.style.overscrollBehaviorY = 'contain';
  let start: { x: number; y: number } | null = null;
  /** Null until the finger pulls. */
  let pulled: number | null = null;
  const begin = ({ target, touches: [finger, second] }: TouchEvent) => {
    // One that joins a pull changes nothing; before that, two fingers zoom the page.
    if (second && pulled === null) start = null;
    if (!finger || second) return;
    // What loads may replace what the finger is on, and then only that hears of its end.
    target?.addEventListener('touchend', end, { once: true });
    target?.addEventListener('touchcancel', end, { once: true });
    pulled = null;
    const mayPull = scroller.scrollTop <= 0 && canPull();
    // Safari goes on to write into the touch that it has handed out.
    start = mayPull ? { x: finger.clientX, y: finger.clientY } : null;
  };
  const move = (event: TouchEvent) => {
    const [finger] = event.touches;
    if (!start || !finger) return;
    const aside = Math.abs(finger.clientX - start.x);
    const down = finger.clientY - start.y;
    if (pulled === null) {
      if (Math.max(aside, Math.abs(down)) < SURE) return;
      // A swipe to the side may drift down later.
      if (down <= aside || scroller.scrollTop > 0) {
        start = null;
        return;
      }
    }
    event.preventDefault();
    pulled = Math.max(down, 0);
    onPull(pulled);
  };
  const end = () => {
    if (start && pulled !== null) onRelease(pulled);
    start = null;
  };
  element.addEventListener('touchstart', begin, { passive: true });
  element.addEventListener('touchmove', move, { passive: false });
  return () => {
    element.removeEventListener('touchstart', begin);
    element.removeEventListener('touchmove', move);
  };
}

const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  indicator: {
    position: 'absolute',
    left: '50%',
    marginLeft: -REFRESH_DISC_SIZE / 2,
    pointerEvents: 'none',
  },
});
