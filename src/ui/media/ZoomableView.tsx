import { type ReactNode, useRef } from 'react';
import { type GestureResponderEvent, type StyleProp, View, type ViewStyle } from 'react-native';

/** How far two fingers spread, in parts of where they began, before the view opens. */
const OPEN_SCALE = 1.2;

interface ZoomableViewProps {
  onOpen: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * Opens what it holds when two fingers spread over it. It stays in its place meanwhile, and one
 * finger taps and scrolls as ever.
 */
export function ZoomableView({ onOpen, style, children }: ZoomableViewProps) {
  const start = useRef<number | null>(null);

  const follow = (event: GestureResponderEvent) => {
    const distance = fingerDistance(event);
    if (distance === null || start.current === null) {
      start.current = distance;
    } else if (distance > start.current * OPEN_SCALE) {
      // Once, until the fingers are lifted.
      start.current = Number.POSITIVE_INFINITY;
      onOpen();
    }
  };
  return (
    <View
      onStartShouldSetResponderCapture={hasTwoFingers}
      onMoveShouldSetResponderCapture={hasTwoFingers}
      onResponderTerminationRequest={() => false}
      onResponderGrant={follow}
      onResponderMove={follow}
      onResponderEnd={follow}
      onResponderTerminate={() => {
        start.current = null;
      }}
      style={[style, leavesZoom]}
    >
      {children}
    </View>
  );
}

const hasTwoFingers = (event: GestureResponderEvent) => event.nativeEvent.touches.length > 1;

function fingerDistance({ nativeEvent }: GestureResponderEvent): number | null {
  const [a, b] = nativeEvent.touches;
  return a && b ? Math.max(1, Math.hypot(a.pageX - b.pageX, a.pageY - b.pageY)) : null;
}

/** Or else a browser zooms the whole page. */
const leavesZoom = { touchAction: 'pan-x pan-y' } as ViewStyle;
