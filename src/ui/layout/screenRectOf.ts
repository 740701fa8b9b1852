import type { ViewElement } from '@/ui/visibility/watchInWindow';

export interface Rect {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** Where a view stands on the screen; null while it isn't laid out. */
export function screenRectOf(view: ViewElement | null): Promise<Rect | null> {
  return new Promise((resolve) => {
    if (!view) return resolve(null);
    view.measureInWindow((left, top, width, height) =>
      resolve(width || height ? { left, top, right: left + width, bottom: top + height } : null),
    );
  });
}
