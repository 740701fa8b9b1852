import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type BadgeAlignment, badgeSizeIn, placeBadge } from './placeBadge';

interface Badge {
  alignment: BadgeAlignment;
  /** Draws the badge in a box of this side. */
  draw: (size: number) => ReactNode;
}

interface OverlayEdgeProps {
  /** Of what it surrounds. */
  size: number;
  /** A badge takes a fifth of that, or this where that is less. */
  minSize: number;
  badges: readonly Badge[];
  children: ReactNode;
}

/** Small badges on the outline of something round: an avatar, the picture of a reward. */
export function OverlayEdge({ size, minSize, badges, children }: OverlayEdgeProps) {
  const side = badgeSizeIn(size, minSize);
  return (
    <View style={{ width: size, height: size }}>
      {children}
      {badges.map(({ alignment, draw }) => (
        <View
          key={`${alignment.x} ${alignment.y}`}
          style={[
            styles.badge,
            { width: side, height: side },
            placeBadge(alignment, side, { width: size, height: size }),
          ]}
        >
          {draw(side)}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
