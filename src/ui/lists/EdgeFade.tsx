import { useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { type EdgeFadeProps, hiddenParts } from './edgeFadeProps';
import { FadeMask } from './FadeMask';

/** Scrolls its content, which fades out wherever there is more of it. */
export function EdgeFade({ axis = 'vertical', length, style, ...rest }: EdgeFadeProps) {
  const isVertical = axis === 'vertical';
  const [hidden, setHidden] = useState({ before: false, after: false });
  const extent = useRef({ offset: 0, view: 0, content: 0 }).current;

  const follow = (change: Partial<typeof extent>) => {
    const next = hiddenParts(Object.assign(extent, change));
    setHidden((last) => (last.before === next.before && last.after === next.after ? last : next));
  };
  return (
    <FadeMask {...hidden} isVertical={isVertical} length={length} style={[styles.box, style]}>
      <ScrollView
        horizontal={!isVertical}
        scrollEnabled={hidden.before || hidden.after}
        showsVerticalScrollIndicator={false}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent: { contentOffset } }) =>
          follow({ offset: isVertical ? contentOffset.y : contentOffset.x })
        }
        onLayout={({ nativeEvent: { layout } }) =>
          follow({ view: isVertical ? layout.height : layout.width })
        }
        onContentSizeChange={(width, height) => follow({ content: isVertical ? height : width })}
        style={styles.box}
        {...rest}
      />
    </FadeMask>
  );
}

const styles = StyleSheet.create({ box: { flexGrow: 0, flexShrink: 1 } });
