import type { PointerEvent, ViewProps } from 'react-native';
import type { TouchHearer } from './HoldDetector';

/** Pointer events, since in a browser a mouse taps and holds too. */
export function touchHandlers(hearer: TouchHearer): ViewProps {
  const pointOf = ({ nativeEvent }: PointerEvent) => ({
    x: nativeEvent.clientX,
    y: nativeEvent.clientY,
  });
  const handlers = {
    onPointerDown: (event: PointerEvent) => {
      if (event.nativeEvent.button === 0) hearer.down(pointOf(event));
    },
    onPointerMove: (event: PointerEvent) => hearer.move(pointOf(event)),
    onPointerUp: hearer.up ?? hearer.reset,
    onPointerCancel: hearer.reset,
    // A held finger also brings up the browser's own menu.
    onContextMenu: (event: PointerEvent) => {
      if (event.nativeEvent.pointerType === 'touch') event.preventDefault();
    },
  };
  return handlers;
}
