import { StyleSheet, View } from 'react-native';
import type { Color } from '@/core/color';
import { clipped } from '@/ui/layout/clipped';

interface TwoColorSwatchProps {
  size: number;
  /** Above the diagonal on which they meet. */
  first: Color;
  second: Color;
}

/** Both colors of a theme on one disc. */
export const TwoColorSwatch = ({ size, first, second }: TwoColorSwatchProps) => (
  <View style={[styles.disc, { width: size, height: size, backgroundColor: second }]}>
    <View
      style={{
        width: size,
        height: size,
        backgroundColor: first,
        transform: [{ rotate: '-45deg' }, { translateY: -size / 2 }],
      }}
    />
  </View>
);

const styles = StyleSheet.create({ disc: { borderRadius: 100, overflow: clipped } });
