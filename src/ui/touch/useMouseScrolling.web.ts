import { useEffect } from 'react';
import { touchSlop } from './HoldRecognizer';
import { scrollsInside } from './scrollsInside';
import { swallowClick } from './swallowClick';

/** Less is a click by an unsteady hand. */
const SLACK = 6;

/**
 * Lets a mouse move rows that show no scroll bar: by its wheel, and dragged as with a finger. What
 * it drags, also by other means, it doesn't press.
 */
export function useMouseScrolling(): void {
  useEffect(() => {
    const end = new AbortController();
    const { signal } = end;
    document.addEventListener('wheel', turn, { signal, passive: true });
    document.addEventListener('pointerdown', press, { signal });
    return () => end.abort();
  }, []);
}

/** The row that a finger would move here. */
function rowAround(target: EventTarget | null): HTMLElement | null {
  for (let box = target instanceof Element ? target : null; box; box = box.parentElement) {
    const { overflowX, scrollbarWidth, touchAction } = getComputedStyle(box);
    const isRow = overflowX === 'auto' && scrollbarWidth === 'none';
    if (isRow && box.scrollWidth > box.clientWidth) return box as HTMLElement;
    // Elements that follow a finger by themselves, and inputs, aren't scrolled.
    if (touchAction === 'none' || box.matches('input, textarea')) return null;
  }
  return null;
}

function turn(event: WheelEvent): void {
  const { target, deltaX, deltaY: y, ctrlKey, shiftKey } = event;
  if (event.defaultPrevented || deltaX || ctrlKey || shiftKey) return;
  const row = rowAround(target);
  // The page around it comes first.
  if (!row || scrollsInside(row, document.documentElement, { x: 0, y })) return;
  row.scrollLeft += y;
}

/** Follows a pressed mouse: a drag moves the row around it, and ends in no click. */
function press({ target, pointerId, pointerType, button, clientX, clientY }: PointerEvent): void {
  if (pointerType !== 'mouse' || button !== 0) return;
  // Some drag a switch to its other side.
  const isSwitch = target instanceof Element && target.closest('input, [role=switch]') !== null;
  const row = rowAround(target);
  const start = row?.scrollLeft ?? 0;
  const end = new AbortController();
  const { signal } = end;
  let isDrag = false;
  let movesRow: boolean | undefined;
  const move = (event: PointerEvent) => {
    // It was let go over a frame, which tells nobody.
    if (!(event.buttons & 1)) return letGo();
    const [x, y] = [event.clientX - clientX, event.clientY - clientY];
    isDrag ||= !isSwitch && Math.hypot(x, y) > touchSlop;
    if (!row) return;
    if (movesRow === undefined && Math.hypot(x, y) > SLACK) {
      movesRow = Math.abs(x) > Math.abs(y);
      // As when a browser scrolls with a finger: nothing else follows it any more.
      const how = { bubbles: true, pointerId, pointerType };
      if (movesRow) target?.dispatchEvent(new PointerEvent('pointercancel', how));
    }
    if (movesRow) row.scrollLeft = start - x;
  };
  const letGo = () => {
    end.abort();
    if (isDrag || movesRow) swallowClick();
  };
  window.addEventListener('pointermove', move, { signal, capture: true });
  window.addEventListener('pointerup', letGo, { signal });
  if (!row) return;
  const prevent = (event: Event) => event.preventDefault();
  window.addEventListener('dragstart', prevent, { signal });
  window.addEventListener('selectstart', prevent, { signal });
}
