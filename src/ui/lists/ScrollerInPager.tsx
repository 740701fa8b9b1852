import { type ReactNode, useContext, useMemo, useRef, useState } from 'react';
import {
  Platform,
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { GestureDetector, useCompetingGestures, usePanGesture } from 'react-native-gesture-handler';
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

type Range = [number, number];

const NEVER = 10_000;
/** A little less than what Android's own scrollers wait for before they take a finger. */
const SOONER = 7;

/**
 * Android asks the pagers about each movement of a finger before the scroller that it lies on, so
 * that chance would decide between them. Where there is more to scroll to, the pagers wait until
 * the scroller has the finger; the other way the finger is taken from the scroller.
 */
function FirstInPager({ isHorizontal, before, after, style, children }: ContentProps) {
  const { horizontal, vertical } = useContext(EnclosingPagersContext);
  const [waiting, leaving] = useMemo(() => {
    const [active, fail] = isHorizontal
      ? (['activeOffsetX', 'failOffsetX'] as const)
      : (['activeOffsetY', 'failOffsetY'] as const);
    const beyond: Range = [after ? -NEVER : -SOONER, before ? NEVER : SOONER];
    const within: Range = [after ? -SOONER : -NEVER, before ? SOONER : NEVER];
    const shared = { enabled: before || after, maxPointers: 1, disableReanimated: true };
    const pagers = isHorizontal ? horizontal : vertical;
    return [
      { ...shared, manualActivation: true, block: pagers, [fail]: beyond },
      {
        ...shared,
        simultaneousWith: [...horizontal, ...vertical],
        [active]: beyond,
        [fail]: within,
      },
    ];
  }, [isHorizontal, before, after, horizontal, vertical]);
  const gesture = useCompetingGestures(usePanGesture(waiting), usePanGesture(leaving));
  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} style={style}>
        {children}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row' } });
