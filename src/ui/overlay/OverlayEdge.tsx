import { type ReactNode, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { type BadgeAlignment, badgeSizeIn, placeBadge } from './placeBadge';

interface Badge {
  alignment: BadgeAlignment;
  /** Draws the badge in a box of this side. */
  draw: (size: number) => ReactNode;
}

interface OverlayEdgeProps {
  badges: readonly Badge[];
  minSize: number;
  children: ReactNode;
}

/** Small badges on the outline of something round: an avatar, the picture of a reward. */
export function OverlayEdge({ badges, minSize, children }: OverlayEdgeProps) {
  const [child, setChild] = useState<{ width: number; height: number }>();
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setChild({ width: layout.width, height: layout.height });
  const size = badgeSizeIn(child?.width ?? 0, minSize);
  return (
    <View onLayout={measure} style={styles.box}>
      {children}
      {child &&
        badges.map(({ alignment, draw }) => (
          <View
            key={`${alignment.x} ${alignment.y}`}
            style={[
              styles.badge,
              { width: size, height: size },
              placeBadge(alignment, size, child),
            ]}
          >
            {draw(size)}
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignSelf: 'flex-start' },
  badge: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
