import type { PointerEvent, ViewProps } from 'react-native';
import type { TouchRecognizer } from './HoldRecognizer';

/** Pointer events, since in a browser a mouse taps and holds too. */
export function touchHandlers(recognizer: TouchRecognizer): ViewProps {
  const pointOf = ({ nativeEvent }: PointerEvent) => ({
    x: nativeEvent.clientX,
    y: nativeEvent.clientY,
  });
  const handlers = {
    onPointerDown: (event: PointerEvent) => {
      if (event.nativeEvent.button === 0) recognizer.down(pointOf(event));
    },
    onPointerMove: (event: PointerEvent) => recognizer.move(pointOf(event)),
    onPointerUp: recognizer.up ?? recognizer.reset,
    onPointerCancel: recognizer.reset,
    // What opened under a pressed mouse gets all that follows.
    onPointerLeave: (event: PointerEvent) => {
      if (event.nativeEvent.buttons) recognizer.reset();
    },
    // A held finger also brings up the browser's own menu.
    onContextMenu: (event: PointerEvent) => {
      if (event.nativeEvent.pointerType === 'touch') event.preventDefault();
    },
  };
  return handlers;
}
