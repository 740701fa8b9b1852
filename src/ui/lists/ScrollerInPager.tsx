import { type ReactNode, useContext, useEffect, useMemo, useRef, useState } from 'react';
import {
  Platform,
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import {
  GestureDetector,
  GestureStateManager,
  type GestureTouchEvent,
  useCompetingGestures,
  usePanGesture,
} from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { EnclosingPagersContext } from '@/ui/pager/enclosingPagers';
import { PulledEdgeContext } from '@/ui/pager/pulledEdge';
import { type HiddenParts, hiddenParts } from './edgeFadeProps';

export interface ScrollerInPagerProps extends ScrollViewProps {
  /** Told when there begins to be more to scroll to, or when there is no more. */
  onHiddenChange?: (hidden: HiddenParts) => void;
}

/** Scrolls along the axis of a pager around it, which turns where there is nothing more to scroll to. */
export function ScrollerInPager(props: ScrollerInPagerProps) {
  const { horizontal, onHiddenChange, contentContainerStyle, children, ...rest } = props;
  const [hidden, setHidden] = useState<HiddenParts>({ before: false, after: false });
  const latest = useRef({ offset: 0, view: 0, content: 0, hidden }).current;

  const follow = (change: Partial<typeof latest>) => {
    const { before, after } = hiddenParts(Object.assign(latest, change));
    if (before === latest.hidden.before && after === latest.hidden.after) return;
    latest.hidden = { before, after };
    setHidden(latest.hidden);
    onHiddenChange?.(latest.hidden);
  };
  const around = useContext(EnclosingPagersContext);
  const pagers = horizontal ? around.horizontal : around.vertical;
  const Content = pagers.length > 0 ? SharedContent : PlainContent;
  return (
    <ScrollView
      {...rest}
      horizontal={horizontal}
      scrollsToTop={!horizontal}
      scrollEnabled={hidden.before || hidden.after}
      // Android leaves out events that come sooner than told, and the last one with them.
      scrollEventThrottle={16}
      onScroll={({ nativeEvent: { contentOffset } }) =>
        follow({ offset: horizontal ? contentOffset.x : contentOffset.y })
      }
      onLayout={({ nativeEvent: { layout } }) =>
        follow({ view: horizontal ? layout.width : layout.height })
      }
      onContentSizeChange={(width, height) => follow({ content: horizontal ? width : height })}
    >
      <Content
        {...hidden}
        isHorizontal={Boolean(horizontal)}
        style={[horizontal && styles.row, contentContainerStyle]}
      >
        {children}
      </Content>
    </ScrollView>
  );
}

interface Way extends HiddenParts {
  isHorizontal: boolean;
}

interface ContentProps extends Way {
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

const PlainContent = ({ style, children }: ContentProps) => <View style={style}>{children}</View>;

/** Shares the finger with the pagers around it. */
const SharedContent = ({ style, children, ...way }: ContentProps) => (
  <GestureDetector gesture={useFinger(way)}>
    <View collapsable={false} style={style}>
      {children}
    </View>
  </GestureDetector>
);

const isAndroid = Platform.OS === 'android';
/** A little less than what the system's own scrollers wait for before they take a finger. */
const SOONER = isAndroid ? 7 : 9;
const NEVER = 10_000;

/**
 * Phones' scrollers take each finger along their axis, also where there is nothing more to scroll
 * to. There this takes it first, and the pagers follow it as anywhere else. A finger that has set off
 * the other way stays the scroller's until it is lifted.
 */
function useWayOut({ isHorizontal, before, after }: Way) {
  const { horizontal, vertical } = useContext(EnclosingPagersContext);
  const pulledEdge = useContext(PulledEdgeContext);
  const config = useMemo(() => {
    const out: [number, number] = [after ? -NEVER : -SOONER, before ? NEVER : SOONER];
    const back: [number, number] = [after ? -SOONER : -NEVER, before ? SOONER : NEVER];
    // What Android itself scrolls by then, inside or around, would stop under the finger.
    const across: [number, number] = [-2 * SOONER, 2 * SOONER];
    return {
      enabled: before || after,
      disableReanimated: true,
      maxPointers: 1,
      simultaneousWith: [...horizontal, ...vertical],
      hitSlop: isHorizontal && pulledEdge > 0 ? { left: -pulledEdge } : undefined,
      ...(isHorizontal
        ? { activeOffsetX: out, failOffsetX: back, failOffsetY: across }
        : { activeOffsetY: out, failOffsetY: back, failOffsetX: across }),
    };
  }, [isHorizontal, before, after, horizontal, vertical, pulledEdge]);
  return usePanGesture(config);
}

/**
 * Android's pagers may follow a finger before a scroller has taken it. So they wait until it is clear
 * where it goes, and until it is lifted if there is more to scroll to.
 */
function useFirst({ isHorizontal, before, after }: Way) {
  const { horizontal, vertical } = useContext(EnclosingPagersContext);
  const pagers = isHorizontal ? horizontal : vertical;
  const hidden = useSharedValue<HiddenParts>({ before, after });
  useEffect(() => {
    hidden.value = { before, after };
  }, [hidden, before, after]);
  /** Where the finger came down, until it is clear where it goes. */
  const start = useSharedValue<number | null>(null);
  const isEnabled = before || after;
  const config = useMemo(() => {
    const placeOf = ({ allTouches: [touch] }: GestureTouchEvent) => {
      'worklet';
      return (isHorizontal ? touch?.absoluteX : touch?.absoluteY) ?? 0;
    };
    return {
      enabled: isEnabled,
      maxPointers: 1,
      manualActivation: true,
      block: pagers,
      onTouchesDown: (event: GestureTouchEvent) => {
        'worklet';
        start.value = placeOf(event);
      },
      onTouchesMove: (event: GestureTouchEvent) => {
        'worklet';
        if (start.value === null) return;
        const moved = placeOf(event) - start.value;
        if (Math.abs(moved) < SOONER) return;
        start.value = null;
        const scrolls = moved < 0 ? hidden.value.after : hidden.value.before;
        if (!scrolls) GestureStateManager.fail(event.handlerTag);
      },
      // The pagers would begin now if this failed.
      onTouchesUp: (event: GestureTouchEvent) => {
        'worklet';
        GestureStateManager.deactivate(event.handlerTag);
      },
    };
  }, [isHorizontal, isEnabled, pagers, hidden, start]);
  return usePanGesture(config);
}

const useFinger = isAndroid
  ? (way: Way) => useCompetingGestures(useWayOut(way), useFirst(way))
  : useWayOut;

const styles = StyleSheet.create({ row: { flexDirection: 'row' } });
