import type { CSSProperties, KeyboardEvent, MouseEvent } from 'react';
import { isMeant } from '@/ui/touch/secondTap';
import type { SpanProps, SpanStyle } from './spanProps';

/**
 * A run of letters inside a text that looks different or leads somewhere. Long threads have hundreds
 * of them, so that it is the bare element.
 */
export const Span = ({ style, onPress, children }: SpanProps) => (
  <span style={cssOf(style, !!onPress)} {...(onPress && pressable('link', onPress))}>
    {children}
  </span>
);

/** For elements that a browser doesn't know as something to press. */
export const pressable = (role: 'link' | 'button', onPress: () => void) => ({
  role,
  tabIndex: 0,
  onClick: (event: MouseEvent) => {
    event.stopPropagation();
    if (isMeant(event)) onPress();
  },
  onKeyDown: (event: KeyboardEvent) => {
    if (event.key === 'Enter') onPress();
  },
});

function cssOf(style: SpanStyle, isLink: boolean): CSSProperties {
  const { textShadowColor, textShadowOffset, textShadowRadius = 0, ...same } = style;
  const { width = 0, height = 0 } = textShadowOffset ?? {};
  return {
    ...(same as CSSProperties),
    ...(isLink && { cursor: 'pointer' }),
    ...(textShadowColor && {
      textShadow: `${width}px ${height}px ${textShadowRadius}px ${String(textShadowColor)}`,
    }),
  };
}
