import { type RefObject, useLayoutEffect, useRef } from 'react';
import type { ViewElement } from './heldFocus';
import { nameDialog } from './nameDialog';
import { rest } from './restingFocus';

export type { ViewElement };

// Fingers do without what only keys need.
const cue = matchMedia('(pointer: coarse)').matches ? 'keydown' : 'DOMContentLoaded';
window.addEventListener(cue, () => void import('./keyboard').catch(() => {}), { once: true });

/** The page that the app opens with needs no focus: the browser begins there by itself. */
let hasBegun = false;

/**
 * Keeps the keyboard in what lies on top: covered pages can't be reached with Tab, a new page or
 * sheet gets the focus, and when it closes the focus returns to where it was.
 */
export function useHeldFocus(box: RefObject<ViewElement | null>, isOnTop: boolean): void {
  const before = useRef<HTMLElement | null>(null);
  useLayoutEffect(() => {
    const element = box.current as unknown as HTMLElement | null;
    if (!element) return;
    if (!isOnTop) {
      const active = document.activeElement;
      if (active instanceof HTMLElement && element.contains(active)) before.current = active;
      element.inert = true;
      return;
    }
    element.inert = false;
    const isFirst = !hasBegun;
    hasBegun = true;
    if (isFirst) return;
    return whenShown(element, () => {
      if (element.role === 'dialog') nameDialog(element);
      takeFocus(element, before.current);
    });
  }, [box, isOnTop]);
}

/** The focus that a new page gets is where it is read from. */
export function useReadingStart(..._of: unknown[]): void {}
/** Escape does, by itself. */
export const closedWithZ = {};

/** The element that had the focus before each pane opened. */
const openers = new WeakMap<Element, HTMLElement>();

/** A pane lies inside of its page, so it gives the focus back by itself when it closes. */
export function usePaneFocus(box: RefObject<ViewElement | null>, isOnTop: boolean): void {
  useLayoutEffect(() => {
    const pane = box.current as unknown as HTMLElement | null;
    const before = document.activeElement;
    if (!pane || !(before instanceof HTMLElement)) return;
    openers.set(pane, before);
    return () => {
      if (pane.contains(document.activeElement)) before.focus({ preventScroll: true });
    };
  }, [box]);
  useHeldFocus(box, isOnTop);
}

/**
 * A covered page comes back into view some frames later; until then it takes no focus. Nor does a
 * new one before its first frame: the browser would have to lay it out an extra time for that. What
 * belongs to a covered page is not waited for: looking at it would cost every frame.
 */
function whenShown(element: HTMLElement, run: () => void): () => void {
  const look = () => {
    if (element.closest('[inert]')) return;
    if (element.checkVisibility()) run();
    else frame = requestAnimationFrame(look);
  };
  let frame = requestAnimationFrame(look);
  return () => cancelAnimationFrame(frame);
}

function takeFocus(element: HTMLElement, before: HTMLElement | null): void {
  if (element.contains(document.activeElement)) return;
  // It may have been in a pane that has closed meanwhile.
  const pane = before?.isConnected ? null : before?.closest('[role=dialog]');
  const target = pane ? openers.get(pane) : before;
  target?.focus({ preventScroll: true });
  // A busy button can't take it.
  if (document.activeElement !== target)
    rest((target?.isConnected && target.parentElement) || element);
}
