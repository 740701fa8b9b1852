import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import type { Color } from '@/core/color';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { HoldRecognizer } from './HoldRecognizer';
import { ScaledPressable, usePressScale } from './pressScale';
import { touchHandlers } from './touchHandlers';

export interface TapState {
  pressed: boolean;
  hovered: boolean;
}

export interface TappableProps
  extends Omit<PressableProps, 'onPress' | 'onLongPress' | 'style' | 'children' | 'disabled'> {
  onPress?: () => void;
  /** Called when the press was held still for half a second. */
  onLongPress?: () => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Laid over the view while it is pressed, and half as strong while a mouse is over it. */
  pressColor?: Color | 'none';
  /** How large it gets under the finger; without it, it keeps its size. */
  pressScale?: number;
  /** Lays that colour behind the content, which then keeps its own. */
  pressBehind?: boolean;
  children?: ReactNode | ((state: TapState) => ReactNode);
}

/** Everything that can be tapped: shows that it was, and tells a hold from a tap and a drag. */
export function Tappable({
  onPress,
  onLongPress,
  disabled = false,
  style,
  pressColor,
  pressScale,
  pressBehind = false,
  children,
  ...rest
}: TappableProps) {
  const palette = usePalette();
  const [pressed, setPressed] = useState(false);
  const [hovered, setHovered] = useState(false);
  const hold = useHold(disabled ? undefined : onLongPress);
  const scale = usePressScale(pressed && !disabled ? pressScale : 1);
  const Host = pressScale ? ScaledPressable : Pressable;
  const shade = !disabled && (pressed || hovered) && pressColor !== 'none' && (
    <View
      style={[
        StyleSheet.absoluteFill,
        cornersOf(style),
        { backgroundColor: pressColor ?? palette.faint, opacity: pressed ? 1 : 0.5 },
        styles.untouchable,
      ]}
    />
  );
  return (
    <Host
      role="button"
      {...rest}
      {...hold.handlers}
      disabled={disabled}
      onPress={() => {
        if (!hold.fired.current) onPress?.();
      }}
      onPressIn={() => {
        hold.fired.current = false;
        setPressed(true);
      }}
      onPressOut={() => setPressed(false)}
      onHoverIn={() => setHovered(true)}
      onHoverOut={() => setHovered(false)}
      style={pressScale ? [style, scale] : style}
    >
      {pressBehind && shade}
      {typeof children === 'function' ? children({ pressed, hovered }) : children}
      {!pressBehind && shade}
    </Host>
  );
}

/** A hold ends in a release too; `fired` tells that release from a tap's. */
function useHold(onHold: (() => void) | undefined) {
  const fired = useRef(false);
  const recognizer = useMemo(() => new HoldRecognizer(), []);
  const handlers = useMemo(() => touchHandlers(recognizer), [recognizer]);
  recognizer.onHold =
    onHold &&
    (() => {
      fired.current = true;
      onHold();
    });
  useEffect(() => recognizer.reset, [recognizer]);
  return { fired, handlers: onHold && handlers };
}

function cornersOf(style: StyleProp<ViewStyle>): ViewStyle {
  const { borderRadius } = StyleSheet.flatten(style) ?? {};
  return { borderRadius };
}

const styles = StyleSheet.create({ untouchable: { pointerEvents: 'none' } });
