import type { PointerEvent, ViewProps } from 'react-native';
import type { HoldDetector } from './HoldDetector';

/** Pointer events, since in a browser a mouse holds too. */
export function holdHandlers(detector: HoldDetector): ViewProps {
  const pointOf = ({ nativeEvent }: PointerEvent) => ({
    x: nativeEvent.clientX,
    y: nativeEvent.clientY,
  });
  const handlers = {
    onPointerDown: (event: PointerEvent) => {
      if (event.nativeEvent.button === 0) detector.down(pointOf(event));
    },
    onPointerMove: (event: PointerEvent) => detector.move(pointOf(event)),
    onPointerUp: detector.reset,
    onPointerCancel: detector.reset,
    // A held finger also brings up the browser's own menu.
    onContextMenu: (event: PointerEvent) => {
      if (event.nativeEvent.pointerType === 'touch') event.preventDefault();
    },
  };
  return handlers;
}
