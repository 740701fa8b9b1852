/*
 * Shows its children through a mask of three parts in a line: a gradient, a solid middle and
 * another gradient. Content is visible where the mask is opaque and fades where it turns
 * transparent.
 */
import MaskedView from '@react-native-masked-view/masked-view';
import { LinearGradient } from 'expo-linear-gradient';
import type { ComponentType, ReactElement, ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

interface FadeMaskProps {
  /** Which edges fade. */
  before: boolean;
  after: boolean;
  isVertical: boolean;
  length: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Its own types don't fit today's React. */
const Masked = MaskedView as unknown as ComponentType<{
  maskElement: ReactElement;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}>;

/** Lets its content fade out towards its edges. */
export function FadeMask({ before, after, isVertical, length, style, children }: FadeMaskProps) {
  const end = isVertical ? { x: 0, y: 1 } : { x: 1, y: 0 };
  // Only the size along the axis is set; across it, both strips stretch over the whole box.
  const edge = isVertical ? { height: length } : { width: length };
  // An edge that doesn't fade keeps its strip, from black to black, so the parts never change
  // size. In a box 200 high with a `length` of 20 they take 20, 160 and 20.
  const mask = (
    <View style={[StyleSheet.absoluteFill, { flexDirection: isVertical ? 'column' : 'row' }]}>
      <LinearGradient
        colors={[before ? 'transparent' : 'black', 'black']}
        start={{ x: 0, y: 0 }}
        end={end}
        style={edge}
      />
      <View style={styles.whole} />
      <LinearGradient
        colors={['black', after ? 'transparent' : 'black']}
        start={{ x: 0, y: 0 }}
        end={end}
        style={edge}
      />
    </View>
  );
  return (
    <Masked maskElement={mask} style={style}>
      {children}
    </Masked>
  );
}

/**
 * Only opacity counts in a mask, so this black is never seen.
 */
const styles = StyleSheet.create({ whole: { flex: 1, backgroundColor: 'black' } });
