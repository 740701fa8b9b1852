/*
 * Fades the edges with a single CSS gradient as the mask of one view, so no separate mask element
 * is drawn.
 */
import { View, type ViewStyle } from 'react-native';
import type { FadeMaskProps } from './fadeMaskProps';

/** Lets its content fade out towards its edges. */
export function FadeMask({ before, after, isVertical, length, style, children }: FadeMaskProps) {
  const start = before ? `transparent, black ${length}px` : 'black';
  const end = after ? `black calc(100% - ${length}px), transparent` : 'black';
  // With only `after` and a `length` of 20, it stays black up to 20px before the end.
  const maskImage =
    before || after
      ? `linear-gradient(to ${isVertical ? 'bottom' : 'right'}, ${start}, ${end})`
      : 'none';
  return <View style={[style, { maskImage } as ViewStyle]}>{children}</View>;
}
