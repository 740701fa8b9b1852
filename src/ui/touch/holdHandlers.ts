import type { GestureResponderEvent, ViewProps } from 'react-native';
import type { HoldDetector } from './HoldDetector';

/** The touch events of a view, as a hold detector hears them. */
export function holdHandlers(detector: HoldDetector): ViewProps {
  const pointOf = ({ nativeEvent }: GestureResponderEvent) => ({
    x: nativeEvent.pageX,
    y: nativeEvent.pageY,
  });
  return {
    onTouchStart: (event) => detector.down(pointOf(event)),
    onTouchMove: (event) => detector.move(pointOf(event)),
    onTouchEnd: detector.reset,
    onTouchCancel: detector.reset,
  };
}
