/*
 * Draws one animated box whose background and border each follow their own `useGlidingColor` over
 * the same duration; without a `borderColor` the border takes the background's color.
 */
import { Animated } from 'react-native';
import type { GlidingBoxProps } from './glidingBoxProps';
import { useGlidingColor } from './useGlidingColor';

/** A box whose colors glide to new ones. */
export function GlidingBox({
  backgroundColor,
  borderColor = backgroundColor,
  duration = 200,
  style,
  children,
}: GlidingBoxProps) {
  const background = useGlidingColor(backgroundColor, duration);
  const border = useGlidingColor(borderColor, duration);
  return (
    <Animated.View style={[style, { backgroundColor: background, borderColor: border }]}>
      {children}
    </Animated.View>
  );
}
