import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { ScrollBoxProps } from './scrollBoxProps';

/** Browsers paint every `ScrollView` apart, and with it what lies beside it: too much for a tile. */
export const ScrollBox = ({ style, contentStyle, children }: ScrollBoxProps) => (
  <View style={[style, styles.box]}>
    <View style={contentStyle}>{children}</View>
  </View>
);

const styles = StyleSheet.create({ box: { overflow: 'auto' } as unknown as ViewStyle });
