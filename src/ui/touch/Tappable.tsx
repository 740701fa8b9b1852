import { type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import {
  type GestureResponderEvent,
  Platform,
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
import { pressKeys } from './pressKeys';
import { ScaledPressable, usePressScale } from './pressScale';
import { isMeant } from './secondTap';
import { HeldTouch, TouchAround } from './touchAround';
import { touchHandlers } from './touchHandlers';

interface TapState {
  pressed: boolean;
  hovered: boolean;
}

export interface TappableProps
  extends Omit<PressableProps, 'onPress' | 'onLongPress' | 'style' | 'children' | 'disabled'> {
  onPress?: () => void;
  /** Called when the press was held still for half a second. */
  onLongPress?: () => void;
  disabled?: boolean;
  /** Whether what a tap turns on and off is on: a like, a reaction, bold letters. */
  'aria-pressed'?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Laid over the view while it is pressed, and half as strong while a mouse is over it. */
  pressColor?: Color | 'none';
  /** How large it gets under the finger; without it, it keeps its size. */
  pressScale?: number;
  /** Lays that color behind the content, which then keeps its own. */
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
  'aria-pressed': isOn,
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
  const content = (
    <>
      {pressBehind && shade}
      {typeof children === 'function' ? children({ pressed, hovered }) : children}
      {!pressBehind && shade}
    </>
  );
  const press = (event?: GestureResponderEvent) => {
    const state = isOn ?? rest['aria-checked'] ?? rest['aria-expanded'];
    if (hold.touch.takePress() && isMeant(event, rest['aria-label'], state)) onPress?.();
  };
  return (
    <Host
      role="button"
      {...pressKeys(rest.role, disabled ? undefined : press)}
      {...(isOn !== undefined && stateOf(isOn))}
      {...rest}
      {...hold.handlers}
      disabled={disabled}
      onPress={press}
      onPressIn={() => {
        hold.touch.begin();
        setPressed(true);
      }}
      onPressOut={() => setPressed(false)}
      onHoverIn={() => setHovered(true)}
      onHoverOut={() => setHovered(false)}
      style={pressScale ? [style, scale] : style}
    >
      {Platform.OS === 'web' ? (
        content
      ) : (
        <TouchAround value={hold.touchInside}>{content}</TouchAround>
      )}
    </Host>
  );
}

/** Phones know no pressed buttons: their screen readers say that it is selected. */
const stateOf = (isOn: boolean) =>
  Platform.OS === 'web' ? { 'aria-pressed': isOn } : { 'aria-selected': isOn };

/** A hold ends in a release too; `touch` tells that release from a tap's. */
function useHold(onHold: (() => void) | undefined) {
  const around = useContext(TouchAround);
  const [own] = useState(() => new HeldTouch());
  const touch = around ?? own;
  const recognizer = useMemo(() => new HoldRecognizer(), []);
  const handlers = useMemo(
    () =>
      touchHandlers({
        down(point) {
          touch.begin();
          recognizer.down(point);
        },
        move: (point) => recognizer.move(point),
        reset: recognizer.reset,
        hold() {
          touch.begin();
          recognizer.hold();
          // No release follows, which would be none of a tap.
          touch.begin();
        },
      }),
    [recognizer, touch],
  );
  recognizer.onHold =
    onHold &&
    (() => {
      if (touch.takeHold()) onHold();
    });
  useEffect(() => recognizer.reset, [recognizer]);
  return { touch, touchInside: onHold ? touch : around, handlers: onHold && handlers };
}

function cornersOf(style: StyleProp<ViewStyle>): ViewStyle {
  const { borderRadius } = StyleSheet.flatten(style) ?? {};
  return { borderRadius };
}

const styles = StyleSheet.create({ untouchable: { pointerEvents: 'none' } });
