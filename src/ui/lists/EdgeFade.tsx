import { type ReactNode, useRef, useState } from 'react';
import {
  type NativeScrollEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  type ViewStyle,
} from 'react-native';
import { FadeMask } from './FadeMask';

export interface EdgeFadeProps {
  axis?: 'vertical' | 'horizontal';
  /** How much of an edge fades. */
  length: number;
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

interface Extent {
  offset: number;
  view: number;
  content: number;
}

/** Scrolls its content, which fades out wherever there is more of it. */
export function EdgeFade({ axis = 'vertical', length, style, ...rest }: EdgeFadeProps) {
  const isVertical = axis === 'vertical';
  const [hidden, setHidden] = useState({ before: false, after: false });
  const scrolls = hidden.before || hidden.after;
  const extent = useRef<Extent>({ offset: 0, view: 0, content: 0 });

  const follow = (change: Partial<Extent>) => {
    const now = Object.assign(extent.current, change);
    const next = hiddenParts(now);
    setHidden((last) => (last.before === next.before && last.after === next.after ? last : next));
  };
  const onScroll = ({ nativeEvent }: { nativeEvent: NativeScrollEvent }) => {
    const { contentOffset } = nativeEvent;
    follow({ offset: isVertical ? contentOffset.y : contentOffset.x });
  };
  return (
    <FadeMask {...hidden} isVertical={isVertical} length={length} style={[styles.box, style]}>
      <ScrollView
        horizontal={!isVertical}
        scrollEnabled={scrolls}
        showsVerticalScrollIndicator={false}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        onScroll={onScroll}
        onLayout={({ nativeEvent: { layout } }) =>
          follow({ view: isVertical ? layout.height : layout.width })
        }
        onContentSizeChange={(width, height) => follow({ content: isVertical ? height : width })}
        style={[styles.box, touchOnly(scrolls ? (isVertical ? 'pan-y' : 'pan-x') : 'none')]}
        {...rest}
      />
    </FadeMask>
  );
}

/** Leaves every other direction to what lies around the scroller: browsers would take them too. */
const touchOnly = (touchAction: string) => ({ touchAction }) as ViewStyle;

/** Sizes are fractions of a point on most screens, and a part of a point is nothing to scroll to. */
function hiddenParts({ offset, view, content }: Extent) {
  return { before: offset > 1, after: view > 0 && content - view - offset > 1 };
}

const styles = StyleSheet.create({ box: { flexGrow: 0, flexShrink: 1 } });
