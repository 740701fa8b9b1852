import type { ComponentRef } from 'react';
import { Dimensions, type View } from 'react-native';
import { screenLeft, screenLogicalSize } from '@/ui/layout/screenSize';

export type ViewElement = ComponentRef<typeof View>;

interface Watch {
  view: ViewElement;
  listener: (isInWindow: boolean) => void;
}

const watches = new Set<Watch>();
let timer: ReturnType<typeof setInterval> | undefined;

/** Calls the listener when a view enters or leaves the window. Phones have no event for it, so they poll. */
export function watchInWindow(
  view: ViewElement,
  listener: (isInWindow: boolean) => void,
): () => void {
  const watch = { view, listener };
  watches.add(watch);
  look(watch);
  timer ??= setInterval(() => watches.forEach(look), 500);
  return () => {
    watches.delete(watch);
    if (watches.size > 0) return;
    clearInterval(timer);
    timer = undefined;
  };
}

function look(watch: Watch): void {
  watch.view.measureInWindow((x, y, width, height) => {
    // Only what lies within the app's frame can be seen. Its lower edge is taken from the window,
    // since a keyboard makes the frame lower.
    const frameLeft = screenLeft();
    const frameRight = frameLeft + screenLogicalSize().width;
    const { height: bottomEdge } = Dimensions.get('window');
    // Pages beside the one in view end at its edge, or a fraction of a point beyond it.
    const [left, top, right, bottom] = [x + 1, y + 1, x + width - 1, y + height - 1];
    const isInside = left < frameRight && top < bottomEdge && right > frameLeft && bottom > 0;
    if (watches.has(watch)) watch.listener(width > 0 && height > 0 && isInside);
  });
}
