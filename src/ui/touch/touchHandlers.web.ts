import type { PointerEvent, ViewProps } from 'react-native';
import { isMenuKey, type TouchRecognizer } from './HoldRecognizer';

/** Pointer events, since in a browser a mouse taps and holds too. */
export function touchHandlers(recognizer: TouchRecognizer): ViewProps {
  const pointOf = ({ nativeEvent, timeStamp }: PointerEvent) => ({
    x: nativeEvent.clientX,
    y: nativeEvent.clientY,
    time: timeStamp,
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
    onContextMenu: (event: PointerEvent) => {
      if (recognizer.hold && isMenuKey(event.nativeEvent)) {
        event.stopPropagation();
        recognizer.hold();
      } else if (event.nativeEvent.pointerType !== 'touch') return;
      // A held finger also brings up the browser's own menu.
      event.preventDefault();
    },
  };
  return handlers;
}
