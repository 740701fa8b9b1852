import { View, type ViewStyle } from 'react-native';
import type { GlidingBoxProps } from './glidingBoxProps';

/** A box whose colors glide to new ones. The browser plays that by itself. */
export function GlidingBox(props: GlidingBoxProps) {
  const { backgroundColor, borderColor = backgroundColor, duration = 200, style, children } = props;
  const glide = {
    backgroundColor,
    borderColor,
    transitionProperty: 'background-color, border-color',
    transitionDuration: `${duration}ms`,
  };
  return <View style={[style, glide as ViewStyle]}>{children}</View>;
}
