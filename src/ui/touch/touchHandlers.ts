import type { GestureResponderEvent, ViewProps } from 'react-native';
import type { TouchHearer } from './HoldDetector';

/** The touch events of a view, for whoever tells gestures from them. */
export function touchHandlers(hearer: TouchHearer): ViewProps {
  const pointOf = ({ nativeEvent }: GestureResponderEvent) => ({
    x: nativeEvent.pageX,
    y: nativeEvent.pageY,
  });
  return {
    onTouchStart: (event) => hearer.down(pointOf(event)),
    onTouchMove: (event) => hearer.move(pointOf(event)),
    onTouchEnd: hearer.up ?? hearer.reset,
    onTouchCancel: hearer.reset,
  };
}
