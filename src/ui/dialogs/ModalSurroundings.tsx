import { useRef } from 'react';
import { type GestureResponderEvent, Platform, StyleSheet, View } from 'react-native';
import { isMeant } from '@/ui/touch/secondTap';
import { tapWithoutFinger } from '@/ui/touch/tapWithoutFinger';

interface Point {
  x: number;
  y: number;
}

const pointOf = ({ nativeEvent }: GestureResponderEvent): Point => ({
  x: nativeEvent.pageX,
  y: nativeEvent.pageY,
});

/** A finger that moves further than this drags; it doesn't tap. */
export const isTap = (down: Point, up: Point): boolean =>
  (up.x - down.x) ** 2 + (up.y - down.y) ** 2 <= 20;

/** The space around a sheet or dialog: a tap there closes it, a drag doesn't. */
export function Barrier({ onTap }: { onTap?: () => void }) {
  const down = useRef<Point | null>(null);
  return (
    <View
      role="button"
      aria-label="Close"
      aria-hidden={!onTap}
      {...(onTap && tapWithoutFinger(onTap))}
      onStartShouldSetResponder={() => true}
      onResponderGrant={(event) => {
        down.current = pointOf(event);
      }}
      onResponderRelease={(event) => {
        if (!onTap || !down.current || !isTap(down.current, pointOf(event))) return;
        // The click that a browser makes of this touch would go to what lies behind.
        if (Platform.OS === 'web') event.preventDefault();
        if (isMeant(event)) onTap();
      }}
      style={StyleSheet.absoluteFill}
    />
  );
}
