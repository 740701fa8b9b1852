import { useEffect } from 'react';
import { scrollsInside } from './scrollsInside';

/** Less is a click by an unsteady hand. */
const SLACK = 6;

/** Lets a mouse move rows that show no scroll bar: by its wheel, and dragged as with a finger. */
export function useMouseScrolling(): void {
  useEffect(() => {
    const end = new AbortController();
    const { signal } = end;
    document.addEventListener('wheel', turn, { signal, passive: true });
    document.addEventListener('pointerdown', grab, { signal });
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

function grab({ target, pointerType, button, clientX: from }: PointerEvent): void {
  const row = pointerType === 'mouse' && button === 0 ? rowAround(target) : null;
  if (!row) return;
  const start = row.scrollLeft;
  const end = new AbortController();
  const { signal } = end;
  let isDragged = false;
  const prevent = (event: Event) => event.preventDefault();
  window.addEventListener('dragstart', prevent, { signal });
  window.addEventListener('selectstart', prevent, { signal });
  window.addEventListener(
    'pointermove',
    ({ clientX }) => {
      isDragged ||= Math.abs(clientX - from) > SLACK;
      if (isDragged) row.scrollLeft = start + from - clientX;
    },
    { signal },
  );
  const letGo = () => {
    end.abort();
    if (!isDragged) return;
    // The click at the end of a drag isn't meant for the element under the mouse.
    const click = new AbortController();
    const options = { signal: click.signal, capture: true };
    window.addEventListener('click', (event) => event.stopPropagation(), options);
    setTimeout(() => click.abort());
  };
  window.addEventListener('pointerup', letGo, { signal });
  window.addEventListener('pointercancel', letGo, { signal });
}
