import type { GestureResponderEvent, ViewProps } from 'react-native';
import type { TouchRecognizer } from './HoldRecognizer';

/** The touch events of a view, for whoever tells gestures from them. */
export function touchHandlers(recognizer: TouchRecognizer): ViewProps {
  const pointOf = ({ nativeEvent }: GestureResponderEvent) => ({
    x: nativeEvent.pageX,
    y: nativeEvent.pageY,
    time: nativeEvent.timestamp,
  });
  return {
    onTouchStart: (event) => recognizer.down(pointOf(event)),
    onTouchMove: (event) => recognizer.move(pointOf(event)),
    onTouchEnd: recognizer.up ?? recognizer.reset,
    onTouchCancel: recognizer.reset,
  };
}
