/** So many pixels tell where a finger goes. It trembles as it lands, which not all browsers hide. */
export const SURE = 4;

/** In browsers: whether something between a view and one around it has further to scroll that way. */
export function scrollsInside(
  target: EventTarget | null,
  around: HTMLElement | null,
  { x, y }: { x: number; y: number },
): boolean {
  const isVertical = Math.abs(y) > Math.abs(x);
  for (
    let view = target instanceof HTMLElement ? target : null;
    view && view !== around;
    view = view.parentElement
  ) {
    const { overflowX, overflowY } = getComputedStyle(view);
    if (!/auto|scroll/.test(isVertical ? overflowY : overflowX)) continue;
    const [place, room] = isVertical
      ? [view.scrollTop, view.scrollHeight - view.clientHeight]
      : [view.scrollLeft, view.scrollWidth - view.clientWidth];
    if ((isVertical ? y : x) > 0 ? place < room - 1 : place > 1) return true;
  }
  return false;
}
