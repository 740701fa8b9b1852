/*
 * Tells taps and double taps, with their place as fractions of the view. With `onImmediateTap` a
 * plain `Tappable` does the work. Otherwise touches pass through a wrapper that shows the press
 * into a `TapRecognizer`, and its answer comes back through listeners that measure the view before
 * they tell the place.
 */
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { Point, TouchRecognizer } from './HoldRecognizer';
import { Tappable } from './Tappable';
import { TapRecognizer } from './TapRecognizer';
import { tapWithoutFinger } from './tapWithoutFinger';
import { touchHandlers } from './touchHandlers';

/** Where a region was tapped, as fractions of its width and height. */
export type TapPlace = Point;

interface TapAnimatedRegionProps {
  /** One tap, told once it is clear that no second one follows. */
  onTap?: (place: TapPlace) => void;
  onDoubleTap?: (place: TapPlace) => void;
  /** Takes every tap at once, so that there are no double ones. */
  onImmediateTap?: () => void;
  /** How long a second tap may take to come. */
  duration?: number;
  disabled?: boolean;
  /** Shows that it is pressed. */
  hasInk?: boolean;
  'aria-label': string;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Tells a tap from a double tap, and where each of them was. */
export function TapAnimatedRegion({ onImmediateTap, ...props }: TapAnimatedRegionProps) {
  // Here `onTap` and `onDoubleTap` are not used. The hooks live in `TapRegion`, so that this early
  // return skips none.
  if (!onImmediateTap) return <TapRegion {...props} />;
  const { hasInk, disabled, style, children } = props;
  return (
    <Tappable
      aria-label={props['aria-label']}
      disabled={disabled}
      pressColor={hasInk ? undefined : 'none'}
      onPress={onImmediateTap}
      style={style}
    >
      {children}
    </Tappable>
  );
}

function TapRegion(props: Omit<TapAnimatedRegionProps, 'onImmediateTap'>) {
  const { onTap, onDoubleTap, duration, disabled = false, hasInk = false } = props;
  const { faint } = usePalette();
  const [isPressed, setPressed] = useState(false);
  const box = useRef<ViewElement>(null);
  const recognizer = useMemo(() => new TapRecognizer(duration), [duration]);
  const handlers = useMemo(() => touchHandlers(showingPress(recognizer, setPressed)), [recognizer]);
  // Clears a tap that still waits when the region goes or `duration` changes, or it would be told
  // afterwards.
  useEffect(() => recognizer.reset, [recognizer]);

  const withPlace = (listener?: (place: TapPlace) => void) => (at: Point) => {
    if (listener && !disabled) findPlace(box.current, at, listener);
  };
  // Set anew on each render: the recognizer reads them when its timer ends, so a late tap meets
  // the current callbacks and `disabled`.
  recognizer.listeners = { onTap: withPlace(onTap), onDoubleTap: withPlace(onDoubleTap) };
  return (
    <View
      ref={box}
      role="button"
      aria-label={props['aria-label']}
      aria-disabled={disabled}
      {...tapWithoutFinger(() => disabled || onTap?.(centre))}
      {...handlers}
      style={props.style}
    >
      {props.children}
      {hasInk && isPressed && <View style={[styles.ink, { backgroundColor: faint }]} />}
    </View>
  );
}

const showingPress = (
  recognizer: TapRecognizer,
  show: (isPressed: boolean) => void,
): TouchRecognizer => ({
  down(at) {
    show(true);
    recognizer.down(at);
  },
  move: (at) => recognizer.move(at),
  // Without an `up` a lift would arrive as a `reset`, which forgets the tap.
  up() {
    show(false);
    recognizer.up();
  },
  reset() {
    show(false);
    recognizer.reset();
  },
});

/**
 * For taps that have no place of their own, and for a view without a size.
 */
const centre: TapPlace = { x: 0.5, y: 0.5 };

function findPlace(view: ViewElement | null, at: Point, tell: (place: TapPlace) => void): void {
  // Touches and this rectangle both count from the window. A view at x 20 that is 200 wide,
  // touched at 70, gives 0.25. A width or height of zero would divide by zero, hence the centre.
  view?.measureInWindow((x, y, width, height) => {
    const isMeasured = width > 0 && height > 0;
    tell(isMeasured ? { x: (at.x - x) / width, y: (at.y - y) / height } : centre);
  });
}

const styles = StyleSheet.create({
  ink: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
