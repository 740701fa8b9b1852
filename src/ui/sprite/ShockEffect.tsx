/*
 * Lays animated lightning over its children. A square shock is one centered sprite, a wide one is
 * a pair of sprites that share a player. For `adaptive`, the layout of the wrapper decides between
 * the two, so nothing is drawn over the children until it has been measured.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { Sprite } from './Sprite';
import { SpritePlayer } from './SpritePlayer';
import { shockSequences } from './sequences';

/** `adaptive` picks the one that suits the shape of what it surrounds. */
export type ShockAnim = 'square' | 'wideRect' | 'adaptive';

interface ShockEffectProps {
  kind: ShockAnim;
  disabled?: boolean;
  /** Stays within the child, which a square one otherwise reaches beyond. */
  compact?: boolean;
  /**
   * Reaches only the square sprite; the wide bolts fill their layers whatever it says.
   */
  size?: number;
  children: ReactNode;
}

/** Lightning around something charged. */
export function ShockEffect({ kind, disabled, compact, size, children }: ShockEffectProps) {
  const [fitting, setFitting] = useState<ShockAnim>();
  // Wide means at least twice as wide as high: 200 by 100 gives `wideRect`, 200 by 101 gives
  // `square`.
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setFitting(layout.height <= layout.width / 2 ? 'wideRect' : 'square');
  // `disabled` wins over the kind but leaves the measuring on, so an adaptive shock has its shape
  // ready when it is enabled again.
  const shown = disabled ? undefined : kind === 'adaptive' ? fitting : kind;
  return (
    <View onLayout={kind === 'adaptive' ? measure : undefined}>
      {children}
      {shown === 'square' && (
        <View style={styles.layer}>
          <Sprite
            sequence={square}
            size={size}
            style={{ transform: [{ scale: compact ? 1 : 1.5 }] }}
          />
        </View>
      )}
      {shown === 'wideRect' && <WideShock centred={compact} />}
    </View>
  );
}

const { rectBottom, rectTop, square } = shockSequences;

/** Two bolts at opposite corners, half outside of what they surround. */
function WideShock({ centred = false }: { centred?: boolean }) {
  // Both sprites follow this one player, so the bolts run on a common clock. The empty dependency
  // list keeps it across redraws; a new player would start the animation over.
  const player = useMemo(() => new SpritePlayer([rectBottom, rectTop]), []);
  return (
    <>
      <View style={[styles.layer, !centred && styles.movedDown]}>
        <Sprite sequence={rectBottom} player={player} align="bottom left" />
      </View>
      <View style={[styles.layer, !centred && styles.movedUp]}>
        <Sprite sequence={rectTop} player={player} align="top right" />
      </View>
    </>
  );
}

/**
 * The layers lie on top of the children, so they must not take touches. The shifts are shares of
 * the layer's own size, which is that of the wrapper: at 200 by 100, the lower bolt moves 23 to
 * the left and 40 down, the upper one as far the other way.
 */
const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  movedDown: { transform: [{ translateX: '-11.5%' }, { translateY: '40%' }] },
  movedUp: { transform: [{ translateX: '11.5%' }, { translateY: '-40%' }] },
});
