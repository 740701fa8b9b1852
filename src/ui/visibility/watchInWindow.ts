import type { ComponentRef } from 'react';
import { Dimensions, type View } from 'react-native';

export type ViewElement = ComponentRef<typeof View>;

interface Watch {
  view: ViewElement;
  hear: (isInWindow: boolean) => void;
}

const watches = new Set<Watch>();
let timer: ReturnType<typeof setInterval> | undefined;

/** Tells whenever a view comes into the window or leaves it. Phones have to be asked for that. */
export function watchInWindow(view: ViewElement, hear: (isInWindow: boolean) => void): () => void {
  const watch = { view, hear };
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
    const window = Dimensions.get('window');
    // Pages beside the one in view end at its edge, or a fraction of a point beyond it.
    const [left, top, right, bottom] = [x + 1, y + 1, x + width - 1, y + height - 1];
    const isInside = left < window.width && top < window.height && right > 0 && bottom > 0;
    if (watches.has(watch)) watch.hear(width > 0 && height > 0 && isInside);
  });
}
