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
  usePanGesture,
} from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { EnclosingPagersContext } from '@/ui/pager/enclosingPagers';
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
  const Content = Platform.OS === 'android' ? FirstInPager : PlainContent;
  return (
    <ScrollView
      {...rest}
      horizontal={horizontal}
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

interface ContentProps extends HiddenParts {
  isHorizontal: boolean;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

const PlainContent = ({ style, children }: ContentProps) => <View style={style}>{children}</View>;

/** A little less than what Android's own scrollers wait for before they take a finger. */
const SOONER = 7;

/**
 * Android's pagers follow a finger also when a scroller has taken it. So they wait until it is clear
 * where it goes, and until it is lifted if there is more to scroll to.
 */
function FirstInPager({ isHorizontal, before, after, style, children }: ContentProps) {
  const { horizontal, vertical } = useContext(EnclosingPagersContext);
  const pagers = isHorizontal ? horizontal : vertical;
  const hidden = useSharedValue<HiddenParts>({ before, after });
  useEffect(() => {
    hidden.value = { before, after };
  }, [hidden, before, after]);
  /** Where the finger came down, until it is clear where it goes. */
  const start = useSharedValue<number | null>(null);
  const isEnabled = pagers.length > 0 && (before || after);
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
  return (
    <GestureDetector gesture={usePanGesture(config)}>
      <View collapsable={false} style={style}>
        {children}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row' } });
